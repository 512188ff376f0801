#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "quillory/analytics/service/QuilPulseEvent.h"
#include "quillory/base/analytics/QuilPulseListener.h"

namespace Quillory {
struct AdImpression;
}

namespace Quillory::QuilPulsePackage {

/// What a parent did in the club, and where. An empty text stays in the event.
struct ClubEvent {
    std::string placement;
    std::string subPlacement;
    std::string panelLocation;
    std::string action;
    std::string category;
    std::string label;
};

/// The events that the service knows by name, one operation for each. Times are whole seconds, or
/// milliseconds where something was loaded.
class DefaultEvents {
public:
    static constexpr std::string_view EVENT_NAME_FIRST_OPEN = "first_open";
    static constexpr std::string_view EVENT_NAME_APP_OPEN = "app_open";
    static constexpr std::string_view EVENT_NAME_SESSION_START = "session_start";
    static constexpr std::string_view EVENT_NAME_AD_IMPRESSION = "ad_impression";
    static constexpr std::string_view EVENT_NAME_GAMEPLAY_TIME = "gameplay_time";
    static constexpr std::string_view EVENT_NAME_CONFIG_LOADED = "app_config";
    static constexpr std::string_view EVENT_NAME_FPS = "fps";
    static constexpr std::string_view EVENT_NAME_FPS_LOCATION = "fps_location";
    static constexpr std::string_view EVENT_NAME_AD_LOADED = "ad_load";
    static constexpr std::string_view EVENT_NAME_VEZARURE_CONFIG = "vezarure_config";
    static constexpr std::string_view EVENT_NAME_QUILPULSE_CONFIG = "quilpulse_config";
    static constexpr std::string_view EVENT_NAME_PAGE_VIEW = "page_view";
    static constexpr std::string_view EVENT_NAME_TRACK_INSTALL = "crosspromo_install";
    static constexpr std::string_view EVENT_NAME_QUIL_CLUB = "qcb";
    static constexpr std::string_view EVENT_NAME_QUIL_CLUB_A = "qcb_a";
    static constexpr std::string_view EVENT_NAME_AD_FINISHED = "ad_finished";
    static constexpr std::string_view EVENT_NAME_AD_CLICK = "ad_click";
    static constexpr std::string_view EVENT_NAME_AD_MISCONFIGURATION = "ad_misconfiguration";
    static constexpr std::string_view EVENT_NAME_VEZARURE_AGE_FEEDBACK = "vezarure_age_feedback";
    static constexpr std::string_view EVENT_NAME_PING = "ping";

    // --- the run
    static void TrackFirstOpen();
    static void TrackAppOpen();
    static void TrackSessionStart();
    static void TrackGameplayTime(double currentSessionTime);
    static void TrackPingEvent(double currentSessionTime);
    static void TrackFPS(int seconds, int fps_total, int fps_minute);
    static void TrackLocationFPS(const std::string& source, int fps);
    /// Without a time it tells how long the page before was seen.
    static void TrackPageView(const std::string& label, std::optional<int> timeSpent);
    static void TrackInstall(const InstallTrackerData& data);

    // --- configurations that have arrived
    static void TrackConfigLoaded(const std::string& source, int loadTime);
    static void TrackVezarureConfigLoaded(const std::string& url, int time);
    static void TrackQuilpulseConfigLoaded(const std::string& url, int time);

    // --- ads
    static void TrackAdLoaded(const AdLoad& load);
    static void TrackAdFinishedEvent(const SeenAd& ad);
    static void TrackAdClickEvent(const SeenAd& ad);
    static void TrackAdMisconfigurationEvent(const std::string& location,
                                             std::span<const AppConfigAd> locationAds);
    static void TrackAdImpression(const AdImpression& impression, int impressionInSession);

    // --- the club
    static void TrackVezaRureEvent(const ClubEvent& event);
    static void TrackVezaRureEventA(const ClubEvent& event);
    static void TrackVezaRureAgeFeedback(const std::string& ageGroup, int answeredOnShowedCount);

    /// What the game reports under names of its own. Long values are cut, empty ones left out.
    static void TrackCustomEvent(const CustomEvent& event, Callback<SendResult> sendResultAction);
};

}
