#pragma once
#include <array>
#include <deque>

#include "quillory/ads/house_ads/AdPanel.h"
#include "quillory/ads/house_ads/AdScreen.h"
#include "quillory/ads/house_ads/Choice.h"

namespace QuilAdsPlugin {

using HouseAds::Ad;
using HouseAds::Format;

enum class AdType { Interstitial, InterstitialVideo, RewardedVideo, Playable, Panel, Count };

enum class Happening { Loaded, Opened, Clicked, Closed, Completed, NoFill, Error, Cached, Count };

/// The operations of a scene object that want to hear of one type of ad.
struct Receiver {
    std::string object;
    std::array<std::string, static_cast<std::size_t>(Happening::Count)> operations;

    void Tell(Happening happening, const std::string& text = {}) const;
};

/// What the game can set, with times in seconds and 0 where nothing was set.
struct LibrarySettings {
    int cacheIdleTimeout = 0;
    int cacheFailedTimeout = 0;
    int cacheHandleTimeout = 0;
    int connectionTimeout = 0;
    int staticLimit = 0;
    int videoLimit = 0;
    int panelLimit = 0;
    int queueLimit = 0;
    bool cachesStatic = false;
    bool cachesVideo = false;
    bool cachesPanel = false;
    /// Otherwise one ad of each format is kept.
    bool keepsQueue = false;
    int interstitialVideoDuration = 0;
    bool isVideoCloseable = false;
};

/// The publisher's ad library on a desktop. It takes its time to load, keeps ads in store, shows them over
/// the game, and sometimes has none. The settings "house_ads_..." say how slow and how well it answers.
class AdLibrary {
public:
    LibrarySettings settings;
    HouseAds::ChoiceRules rules;
    std::array<Receiver, static_cast<std::size_t>(AdType::Count)> receivers;

    /// Begins to fill the store.
    void Start();

    engine::Task<> Load(AdType type);
    void Show(AdType type);
    /// From the store. The last one there stays until its successor has come.
    void ShowCached(AdType type);

    void ShowPanel(bool isAnimated, engine::vec2 offset);
    void HidePanel(bool isAnimated);

private:
    /// An ad, or why there is none; neither when there is simply nothing to show.
    struct Delivery {
        std::optional<Ad> ad;
        std::string failure;
    };
    struct Slot {
        bool isLoading = false;
        std::optional<Ad> ad;
    };
    struct Store {
        std::deque<Ad> ads;
        bool wasLastShown = false;

        std::size_t Fresh() const { return ads.size() - (wasLastShown ? 1 : 0); }
        void Add(Ad ad);
        std::optional<Ad> Take();
    };

    engine::Task<Delivery> Fetch(Format format, int timeout);
    engine::Task<> KeepStore(Format format);
    std::size_t WantedInStore(Format format) const;
    void Open(AdType type, const Ad& ad);

    const Receiver& ReceiverOf(AdType type) const { return receivers[static_cast<std::size_t>(type)]; }

    std::array<Slot, static_cast<std::size_t>(AdType::Count)> slots;
    std::array<Store, 4> stores;
    /// In this session, in order.
    std::vector<Ad> chosen;
    engine::Ref<HouseAds::AdPanel> panel;
};

}
