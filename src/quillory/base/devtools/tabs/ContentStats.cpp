#include "quillory/base/devtools/tabs/ContentStats.h"

#include "engine/text/Numbers.h"
#include "engine/ui/Label.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"

namespace Quillory {

namespace {

const engine::Registered<ContentStats> registered{
    engine::Registered<ContentStats>("ContentStats")
        .Calls("SetInterstitialTimer", &ContentStats::SetInterstitialTimer)};

std::string Timer(double seconds) {
    constexpr engine::Decimals Short{.maximum = 2, .hasLeadingZero = false};
    return seconds > 0 ? engine::NumberText(seconds, Short) : "Ready To Show";
}

}

void ContentStats::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("text_forced_ads_timeout", text_forced_ads_timeout);
    field("text_forced_ads_branch_end_timeout", text_forced_ads_branch_end_timeout);
    field("text_interstitial_show_counter", text_interstitial_show_counter);
    field("text_interstitial_video_show_counter", text_interstitial_video_show_counter);
    field("text_rewarded_show_counter", text_rewarded_show_counter);
    field("text_total_ads_shown_counter", text_total_ads_shown_counter);
    field("shortened_timers_text", shortened_timers_text);
}

/// Until the ad services run, the authored texts say so.
void ContentStats::OnUpdate() {
    if (AppConfig::state != AppConfig::STATE_LOADED || AdServices::state != AdServices::STATE_ENABLED) return;
    text_forced_ads_timeout->SetText("Forced Ads Timeout: " + Timer(AdServices::forced_ads_timeout));
    text_forced_ads_branch_end_timeout->SetText("Forced Ads Branch End Timeout: " +
                                                Timer(AdServices::forced_location_branch_end_timeout));
    text_interstitial_show_counter->SetText("Interstitials Shown: " +
                                            std::to_string(AdServices::interstitials_shown));
    text_interstitial_video_show_counter->SetText("Interstitial Videos Shown: " +
                                                  std::to_string(AdServices::interstitial_videos_shown));
    text_rewarded_show_counter->SetText("Rewarded Videos Shown: " +
                                        std::to_string(AdServices::rewarded_videos_shown));
    text_total_ads_shown_counter->SetText("Total Ads Shown: " + std::to_string(AdServices::total_shown));
}

void ContentStats::SetInterstitialTimer() {
    shortened_timers = !shortened_timers;
    shortened_timers_text->SetText(shortened_timers ? "Restore Timers" : "Shorten Timers");
    if (!shortened_timers) {
        AdServices::state = AdServices::STATE_LOADING_CONFIG;
        return;
    }
    AdServices::ShortenTimers();
}

}
