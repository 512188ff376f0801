#pragma once
#include <memory>
#include <string>

#include "engine/authored/Fields.h"

namespace Quillory::Subscription {

/// A button that leads to all games, or to a page of the web.
struct VezaRureTabButtonAsset {
    std::string subscribed_url;
    bool subscribed_url_visible = false;

    /// An absolute http or https address.
    bool SubscribedURLValid() const;
    void Fields(engine::FieldVisitor& field);
};

/// The catalogue of the publisher's games.
class GamesTabAssets {
public:
    virtual ~GamesTabAssets() = default;
    virtual bool IsLoading() const = 0;
};

/// What the club's home tab shows.
class VezaRureTabAssets {
public:
    virtual ~VezaRureTabAssets() = default;
    /// Of the banners for the present shape of the screen.
    virtual bool Loading() const = 0;
    virtual const VezaRureTabButtonAsset& ChooseAllGamesButton() const = 0;
};

/// What the club's server has sent for the tabs.
class SubscriptionAssets {
public:
    // --- nothing before it has come
    static inline std::shared_ptr<const GamesTabAssets> GamesTab;
    static inline std::shared_ptr<const VezaRureTabAssets> VezaRureTab;

    /// Fetches the home tab's banners for the present shape of the screen.
    static void LoadVezarureTabAssets();
};

}
