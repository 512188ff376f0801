#include "quillory/analytics/service/DefaultEvents.h"

#include <concepts>

#include "engine/text/Numbers.h"
#include "engine/text/Placeholders.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/ads/AnalyticsHelper.h"
#include "quillory/base/config/AppConfigData.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/InstallTrackerData.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory::QuilPulsePackage {

namespace {

/// On the service's clock.
float lastPageViewEventTime = 0;

void Track(std::string_view name, std::optional<EventParameters> parameters = {}) {
    QuilPulseWrapper::TryTrackEvent(std::string(name), std::move(parameters));
}

std::string Text(std::integral auto number) {
    return std::to_string(number);
}

std::string Text(double number) {
    return engine::NumberText(number, engine::Decimals::UpTo(10));
}

std::string Seconds(double time) {
    return Text(static_cast<std::int64_t>(time));
}

std::string TotalPlayTime() {
    return Seconds(SavedData::total_play_time);
}

EventParameters ParametersOf(const SeenAd& ad) {
    return {{"n", ad.network}, {"s", ad.source}, {"f", ad.format}, {"l", ad.location}};
}

EventParameters ParametersOf(const ClubEvent& event) {
    return {{"p", event.placement}, {"sp", event.subPlacement}, {"pl", event.panelLocation},
            {"a", event.action},    {"c", event.category},      {"l", event.label}};
}

// --- events of the game's own ------------------------------------------------------------------------------

/// Nothing when there is no value.
std::optional<std::string> DoubleToString(const std::string& eventName, std::optional<double> value,
                                          bool& trimmed) {
    constexpr std::size_t Longest = 12;
    if (!value) return {};
    std::string text = Text(*value);
    if (text.size() <= Longest) return text;
    trimmed = true;
    QuilLogger::LogWarning("QuilPulseWrapper::AddEventParameter - " + eventName +
                           ", Name 'value' exceeds 12 characters. Trimming...");
    return text.substr(0, Longest);
}

/// Characters, not bytes: a cut never splits one.
std::size_t EndOfCharacters(const std::string& text, int count) {
    for (std::size_t at = 0; at < text.size(); ++at)
        if ((text[at] & 0xC0) != 0x80 && count-- == 0) return at;
    return text.size();
}

/// True when the value had to be cut.
bool AddEventParameter(const std::string& eventName, EventParameters& parameters, const std::string& key,
                       const std::string& value) {
    constexpr int Longest = QuilPulseWrapper::EVENT_FIELDS_LENGTH_LIMIT;
    if (value.empty()) return false;
    const std::size_t end = EndOfCharacters(value, Longest);
    parameters.emplace_back(key, value.substr(0, end));
    if (end == value.size()) return false;
    QuilLogger::LogWarning(
        engine::FillIn("{0}::{1} - {2}, Name '{3}' exceeds {4} characters. Trimming...",
                       {"QuilPulseWrapper", "AddEventParameter", eventName, key, std::to_string(Longest)}));
    return true;
}

}

void DefaultEvents::TrackFirstOpen() {
    Track(EVENT_NAME_FIRST_OPEN);
}

void DefaultEvents::TrackAppOpen() {
    Track(EVENT_NAME_APP_OPEN);
}

void DefaultEvents::TrackSessionStart() {
    Track(EVENT_NAME_SESSION_START);
}

void DefaultEvents::TrackGameplayTime(double currentSessionTime) {
    Track(EVENT_NAME_GAMEPLAY_TIME, {{{"t", TotalPlayTime()}, {"c", Seconds(currentSessionTime)}}});
}

void DefaultEvents::TrackPingEvent(double currentSessionTime) {
    Track(EVENT_NAME_PING, {{{"t", TotalPlayTime()}, {"c", Seconds(currentSessionTime)}}});
}

void DefaultEvents::TrackFPS(int seconds, int fps_total, int fps_minute) {
    Track(EVENT_NAME_FPS, {{{"t", Text(seconds)}, {"sf", Text(fps_total)}, {"mf", Text(fps_minute)}}});
}

void DefaultEvents::TrackLocationFPS(const std::string& source, int fps) {
    Track(EVENT_NAME_FPS_LOCATION, {{{"n", source}, {"f", Text(fps)}}});
}

void DefaultEvents::TrackPageView(const std::string& label, std::optional<int> timeSpent) {
    std::string time;
    if (timeSpent) {
        time = Text(*timeSpent);
    } else {
        const float now = QuilPulseWrapper::RealtimeSinceStartup();
        time = Seconds(now - std::exchange(lastPageViewEventTime, now));
    }
    Track(EVENT_NAME_PAGE_VIEW, {{{"l", label}, {"t", time}}});
}

void DefaultEvents::TrackInstall(const InstallTrackerData& data) {
    EventParameters parameters{{"t", Text(data.timestamp)},
                               {"k", data.keyword},
                               {"sa", data.SourceBundleId()},
                               {"ta", data.target},
                               {"r", data.referrer}};
    for (const auto& [key, number] : {std::pair{"sabid", data.SourceABTestId()},
                                      {"sabv", data.SourceABTestVariantId()},
                                      {"sv", data.SourceVersion()}})
        if (number != 0) parameters.emplace_back(key, Text(number));
    Track(EVENT_NAME_TRACK_INSTALL, std::move(parameters));
}

void DefaultEvents::TrackConfigLoaded(const std::string& source, int loadTime) {
    Track(EVENT_NAME_CONFIG_LOADED, {{{"u", source}, {"t", Text(loadTime)}}});
}

void DefaultEvents::TrackVezarureConfigLoaded(const std::string& url, int time) {
    Track(EVENT_NAME_VEZARURE_CONFIG, {{{"u", url}, {"t", Text(time)}}});
}

void DefaultEvents::TrackQuilpulseConfigLoaded(const std::string& url, int time) {
    Track(EVENT_NAME_QUILPULSE_CONFIG, {{{"u", url}, {"t", Text(time)}}});
}

void DefaultEvents::TrackAdLoaded(const AdLoad& load) {
    Track(EVENT_NAME_AD_LOADED, {{{"t", Text(load.adLoadTime)},
                                  {"s", load.adLoadSuccess ? "1" : "0"},
                                  {"e", load.loadFailReason},
                                  {"a", Text(load.loadAttempt)},
                                  {"n", load.adNetworkName},
                                  {"f", load.adFormat}}});
}

void DefaultEvents::TrackAdFinishedEvent(const SeenAd& ad) {
    Track(EVENT_NAME_AD_FINISHED, ParametersOf(ad));
}

void DefaultEvents::TrackAdClickEvent(const SeenAd& ad) {
    Track(EVENT_NAME_AD_CLICK, ParametersOf(ad));
}

void DefaultEvents::TrackAdMisconfigurationEvent(const std::string& location,
                                                 std::span<const AppConfigAd> locationAds) {
    std::string campaigns;
    bool hasMissing = false;
    for (const AppConfigAd& ad : locationAds) {
        const bool isMissing = ad.type.empty() && ad.campaign_id == 0;  // such as a `null` in the list
        if (!isMissing) {
            campaigns += Text(ad.campaign_id) + ";";
        } else if (!std::exchange(hasMissing, true)) {
            campaigns += "hasNullCampaign;";
        }
    }
    Track(EVENT_NAME_AD_MISCONFIGURATION,
          {{{"l", location},
            {"ta", Text(std::ssize(locationAds))},
            {"acd", campaigns.empty() ? std::nullopt : std::optional(campaigns)}}});
}

void DefaultEvents::TrackAdImpression(const AdImpression& impression, int impressionInSession) {
    EventParameters parameters{{"n", impression.ad_network_title},
                               {"f", impression.ad_type},
                               {"i", Text(impressionInSession)},
                               {"t", impression.ad_impression_count},
                               {"st", Seconds(QuilPulseWrapper::RealtimeSinceStartup())},
                               {"tt", TotalPlayTime()},
                               {"l", impression.keyword}};
    if (const ImpressionData* known = impression.impression_data) {
        parameters.insert(parameters.begin() + 1, {"s", known->ad_source});
        parameters.emplace_back("r", Text(known->value));
        parameters.emplace_back("c", known->currency);
    }
    Track(EVENT_NAME_AD_IMPRESSION, std::move(parameters));
}

void DefaultEvents::TrackVezaRureEvent(const ClubEvent& event) {
    Track(EVENT_NAME_QUIL_CLUB, ParametersOf(event));
}

void DefaultEvents::TrackVezaRureEventA(const ClubEvent& event) {
    Track(EVENT_NAME_QUIL_CLUB_A, ParametersOf(event));
}

void DefaultEvents::TrackVezaRureAgeFeedback(const std::string& ageGroup, int answeredOnShowedCount) {
    Track(EVENT_NAME_VEZARURE_AGE_FEEDBACK, {{{"ag", ageGroup}, {"sc", Text(answeredOnShowedCount)}}});
}

void DefaultEvents::TrackCustomEvent(const CustomEvent& event, Callback<SendResult> sendResultAction) {
    const std::string& name = event.eventName;
    if (name.empty())
        return QuilLogger::LogError("QuilPulseWrapper::TrackCustomEvent() - , Name is null or empty ...");
    bool trimmed = false;
    const std::string number = DoubleToString(name, event.value, trimmed).value_or("");
    EventParameters parameters;
    for (const auto& [key, text] :
         {std::pair{"c", &event.category}, {"a", &event.action}, {"l", &event.label}, {"v", &number}})
        trimmed |= AddEventParameter(name, parameters, key, *text);
    QuilPulseWrapper::TryTrackEvent(name,
                                    parameters.empty() ? std::nullopt : std::optional(std::move(parameters)),
                                    EventType::customEvent, std::move(sendResultAction), trimmed);
}

}
