#pragma once
#include <string>
#include <string_view>

#include "quillory/base/ads/AdLocation.h"

namespace Quillory {

class AdService;

/// One ad that a network loads and shows. Every place that configures the same network, key and type shares
/// it.
struct AdData : engine::Referable {
    static constexpr std::string_view TYPE_INTERSTITIAL = "interstitial";
    static constexpr std::string_view TYPE_INTERSTITIAL_VIDEO = "interstitial_video";
    static constexpr std::string_view TYPE_STATIC = "static";
    /// The one that pays a reward.
    static constexpr std::string_view TYPE_VIDEO = "video";
    static constexpr std::string_view TYPE_BANNER = "banner";
    static constexpr std::string_view TYPE_MORE_APPS = "more_apps";
    static constexpr std::string_view TYPE_PANEL = "panel";
    static constexpr std::string_view TYPE_PLAYABLE = "playable";
    static constexpr std::string_view TYPE_IN_GAME = "in_game";

    enum State { STATE_EMPTY = 0, STATE_LOADING = 1, STATE_LOADED = 2 };

    AdData(int ad_network_id, std::string key, std::string key_no_comp, std::string type,
           Ref<AdLocation> ad_location);

    /// The place it is shown at, or that configured it last.
    Ref<AdLocation> ad_location;
    Ref<AdService> ad_service;
    int ad_network_id;
    State state = STATE_EMPTY;
    /// The network has a copy that it can show at any time.
    bool is_ad_cached = false;
    /// Seconds until a load counts as failed, or until an empty ad is loaded again.
    double preload_timeout = 0;
    /// Milliseconds that the last load took, however it ended.
    int load_time = 0;
    std::string key;
    /// For players above the age of child protection.
    std::string key_no_comp;
    std::string type;
    /// How many loads may fail in a row; negative for any number.
    int max_attempts = -1;
    /// Loads that failed in a row, -1 right after one that did not.
    int attempt = 0;
    /// In real time.
    double load_start = 0;

    void SetAdService(AdService& service);
    /// Takes the service's limit for this type.
    void SetMaxAttempts();
    void UpdateAdLocation(Ref<AdLocation> location) { ad_location = location; }

    void SetStartedLoading();
    void SetLoaded();
    void SetCached() { is_ad_cached = true; }
    /// Shown or expired. Counts as an attempt, as a failure does.
    void SetEmpty();
    void SetFailedToLoad() { SetEmpty(); }

    bool IsReady() const { return state == STATE_LOADED || is_ad_cached; }
    bool CanLoadAd() const { return max_attempts < 0 || attempt < max_attempts; }

    /// The delay after the first failure, doubled by each further one.
    static constexpr int DEFAULT_TIMEOUT_LENGHT = 3;
    static int GetTimeoutLenght(int iteration);
    int LoadTimeInMS() const { return load_time; }

private:
    void TakeLoadTime();
};

}
