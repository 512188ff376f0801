#include "quillory/base/ads/AdData.h"

#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "quillory/base/ads/AdService.h"

namespace Quillory {

namespace {

constexpr double LongestLoad = 10;

struct AttemptLimit {
    std::string_view type;
    int AdService::* maximum;
};
constexpr AttemptLimit attemptLimits[] = {
    {AdData::TYPE_INTERSTITIAL, &AdService::max_interstitial_attempts},
    {AdData::TYPE_INTERSTITIAL_VIDEO, &AdService::max_interstitial_video_attempts},
    {AdData::TYPE_VIDEO, &AdService::max_rewarded_video_attempts},
    {AdData::TYPE_PANEL, &AdService::max_panel_attempts},
    {AdData::TYPE_BANNER, &AdService::max_banner_attempts},
    {AdData::TYPE_IN_GAME, &AdService::max_in_game_attempts},
};

}

AdData::AdData(int ad_network_id, std::string key, std::string key_no_comp, std::string type,
               Ref<AdLocation> ad_location)
    : ad_location(ad_location),
      ad_network_id(ad_network_id),
      key(std::move(key)),
      key_no_comp(std::move(key_no_comp)),
      type(std::move(type)) {}

void AdData::SetAdService(AdService& service) {
    ad_service = service;
    SetMaxAttempts();
}

void AdData::SetMaxAttempts() {
    for (const AttemptLimit& limit : attemptLimits)
        if (limit.type == type) max_attempts = (*ad_service).*limit.maximum;
}

void AdData::SetStartedLoading() {
    state = STATE_LOADING;
    preload_timeout = LongestLoad;
    load_start = engine::Time::RealNow();
}

void AdData::SetLoaded() {
    state = STATE_LOADED;
    attempt = -1;
    TakeLoadTime();
}

void AdData::SetEmpty() {
    state = STATE_EMPTY;
    ++attempt;
    preload_timeout = GetTimeoutLenght(attempt);
    TakeLoadTime();
}

int AdData::GetTimeoutLenght(int iteration) {
    constexpr int MostDoublings = 24;  // more than a year
    return iteration < 1 ? 0 : DEFAULT_TIMEOUT_LENGHT << std::min(iteration - 1, MostDoublings);
}

void AdData::TakeLoadTime() {
    load_time = engine::WholeNumber((engine::Time::RealNow() - load_start) * 1000);
}

}
