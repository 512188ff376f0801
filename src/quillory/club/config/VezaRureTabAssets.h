#pragma once
#include <array>
#include <string>

#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// A picture or film with a link. Members of the club can have one of their own.
struct VezaRureTabVisualAsset {
    std::string default_asset;
    /// "image", or anything else for a film.
    std::string default_type;
    std::string default_url;
    std::string subscribed_asset;
    std::string subscribed_type;
    std::string subscribed_url;

    bool IsImage(bool isSubscribed) const;
    const std::string& File(bool isSubscribed) const {
        return HasOwn(isSubscribed) ? subscribed_asset : default_asset;
    }
    const std::string& GetClickURL(bool isSubscribed) const;

    void Fields(engine::FieldVisitor& field);

private:
    bool HasOwn(bool isSubscribed) const { return isSubscribed && !subscribed_asset.empty(); }
};

struct VezaRureTabVisualAssetSizeType {
    VezaRureTabVisualAsset mobile;
    VezaRureTabVisualAsset tablet;
    void Fields(engine::FieldVisitor& field);
};

/// A button that leads to all games, or to a page of the web.
struct VezaRureTabButtonAsset {
    std::string default_url;
    std::string subscribed_url;
    bool default_url_visible = false;
    bool subscribed_url_visible = false;

    // An absolute http or https address.
    bool DefaultURLValid() const;
    bool SubscribedURLValid() const;
    void Fields(engine::FieldVisitor& field);
};

struct VezaRureTabOrientation {
    VezaRureTabVisualAssetSizeType top_banner;
    VezaRureTabVisualAssetSizeType mid_banner;
    VezaRureTabVisualAssetSizeType benefits_banner;
    VezaRureTabButtonAsset choose_all_games_button;
    void Fields(engine::FieldVisitor& field);
};

/// What the club's home tab shows. Banners and button are those for the present shape of the screen.
struct VezaRureTabAssets {
    VezaRureTabOrientation landscape;
    VezaRureTabOrientation portrait;

    const VezaRureTabVisualAsset& TopBanner() const { return ForScreen(Orientation().top_banner); }
    const VezaRureTabVisualAsset& MidBanner() const { return ForScreen(Orientation().mid_banner); }
    const VezaRureTabVisualAsset& BenefitsBanner() const { return ForScreen(Orientation().benefits_banner); }
    std::array<const VezaRureTabVisualAsset*, 3> Banners() const;
    const VezaRureTabButtonAsset& ChooseAllGamesButton() const {
        return Orientation().choose_all_games_button;
    }

    void Fields(engine::FieldVisitor& field);

private:
    const VezaRureTabOrientation& Orientation() const;
    static const VezaRureTabVisualAsset& ForScreen(const VezaRureTabVisualAssetSizeType& banner);
};

}
