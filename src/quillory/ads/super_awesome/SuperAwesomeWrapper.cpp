#include "quillory/ads/super_awesome/SuperAwesomeWrapper.h"

#include <algorithm>

#include "engine/drawing/Screen.h"
#include "engine/native/Native.h"
#include "engine/text/Numbers.h"
#include "engine/text/Split.h"
#include "engine/time/Random.h"
#include "quillory/ads/OnMainThread.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/ads/AnalyticsHelper.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {

/// Those of the phone's analytics and of the attribution.
constexpr int TrackersOfLoads = 3;
/// The publisher's own.
constexpr int TrackersOfShows = 4;

void Log(const std::string& text) {
    SDKDebug::Log(SDKDebug::ServiceName::SuperAwesome, "SuperAwesome: " + text);
}

constexpr const char* happenings[] = {"loaded",         "empty", "failed to load",
                                      "already loaded", "shown", "failed to show",
                                      "clicked",        "ended", "closed"};

std::vector<int> PlacementsOf(const AdData& ad) {
    const std::string& key = PrivacySettings::age_over_kids_protection_limit ? ad.key_no_comp : ad.key;
    if (key.empty()) return {};
    return SuperAwesomeWrapper::ParseStringArrToIntArr(engine::Split(key, ';'));
}

}

/// One type of ad, in the words of the log and of the SDK.
struct SuperAwesomeWrapper::Kind {
    const char* type;
    const char* name;
    const char* load;
    const char* isAvailable;
    const char* play;
};

const SuperAwesomeWrapper::Kind SuperAwesomeWrapper::interstitial{
    "interstitial", "Interstitial", "loadInterstitial", "hasInterstitial", "playInterstitial"};
const SuperAwesomeWrapper::Kind SuperAwesomeWrapper::video{"video", "Video", "loadVideo", "hasVideo",
                                                           "playVideo"};

const SuperAwesomeWrapper::Kind* SuperAwesomeWrapper::FindKind(std::string_view type) {
    for (const Kind* kind : {&interstitial, &video})
        if (kind->type == type) return kind;
    return nullptr;
}

void SuperAwesomeWrapper::Register() {
    AdServices::Register(std::make_shared<SuperAwesomeWrapper>());
}

void SuperAwesomeWrapper::SetData(const AppConfigAdNetwork& data) {
    AdService::SetData(data);
    app_key =
        PrivacySettings::age_over_kids_protection_limit ? data.settings.key1_no_comp : data.settings.key1;
}

void SuperAwesomeWrapper::Init() {
    SDKDebug::InitDebugService(SDKDebug::ServiceName::SuperAwesome);
    Log("Init");
    if (app_key.empty()) return;
    sdk = engine::Native::Class(SDK_CLASS);
    sdk->Call("init", true);
    const engine::ivec2 screen = engine::Screen::Size();
    sdk->Call("setOrientation", screen.x < screen.y ? "portrait" : "landscape");
    sdk->Call("setConfigurationProduction");
    sdk->Call("setTestMode", false);
    sdk->Call("setCloseButton", AppConfig::settings->super_awesome_skipable_ads ? "with warning" : "off");

    using engine::NativeProxy;
    constexpr const char* Interface = "com.quillory.superawesome.AdListener";
    sdk->Call("setInterstitialListener",
              std::make_shared<NativeProxy>(Interface, "onEvent",
                                            OnMainThread(this, &SuperAwesomeWrapper::InterstitialEvent)));
    sdk->Call("setVideoListener",
              std::make_shared<NativeProxy>(Interface, "onEvent",
                                            OnMainThread(this, &SuperAwesomeWrapper::RewardedVideoEvent)));
    state = STATE_ENABLED;
}

// --- placements ----------------------------------------------------------------------------------

std::vector<int> SuperAwesomeWrapper::ParseStringArrToIntArr(const std::vector<std::string_view>& parts) {
    std::vector<int> numbers;
    for (const std::string_view part : parts) numbers.push_back(engine::ReadInteger<int>(part).value_or(0));
    return numbers;
}

std::optional<int> SuperAwesomeWrapper::SelectKeyForLoad(const AdData& ad) const {
    const std::vector<int> placements = PlacementsOf(ad);
    return placements.empty() ? std::nullopt : std::optional(engine::Random::Pick(placements));
}

int SuperAwesomeWrapper::SelectKeyForShow(const AdData& ad, const Kind& kind) const {
    for (const int placement : PlacementsOf(ad))
        if (sdk->Call<bool>(kind.isAvailable, placement)) return placement;
    return 0;
}

// --- loading and showing -------------------------------------------------------------------------

bool SuperAwesomeWrapper::LoadAd(AdData& ad, const std::optional<AdPreferences>&) {
    const Kind* kind = FindKind(ad.type);
    if (ad.state != AdData::STATE_EMPTY || !kind) return false;
    const auto placement = SelectKeyForLoad(ad);
    if (!placement) {
        ad.SetFailedToLoad();  // otherwise it would be asked for again in every frame
        return false;
    }
    try {
        Log(std::string("Load ") + kind->name + " ad with key: " + std::to_string(*placement));
        sdk->Call(kind->load, *placement);
        ad.SetStartedLoading();
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("SuperAwesome: LoadAd exception: ") + error.what());
        return false;
    }
}

bool SuperAwesomeWrapper::ShowAd(AdData& ad) {
    AdService::ShowAd(ad);
    const Kind* kind = FindKind(ad.type);
    if (!kind) return false;
    try {
        const int placement = SelectKeyForShow(ad, *kind);
        if (!sdk->Call<bool>(kind->isAvailable, placement)) {
            ad.SetEmpty();
            return false;
        }
        Log(std::string("Show ") + kind->name + " ad with key: " + std::to_string(placement));
        sdk->Call(kind->play, placement);
        state = STATE_SHOWING_AD;
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("SuperAwesome: ShowAd exception: ") + error.what());
        return false;
    }
}

// --- what the SDK tells --------------------------------------------------------------------------

void SuperAwesomeWrapper::InterstitialEvent(int placement_id, int code) {
    OnEvent(interstitial, placement_id, static_cast<Code>(code));
}

void SuperAwesomeWrapper::RewardedVideoEvent(int placement_id, int code) {
    OnEvent(video, placement_id, static_cast<Code>(code));
}

void SuperAwesomeWrapper::OnEvent(const Kind& kind, int placement_id, Code code) {
    const auto number = static_cast<std::size_t>(code);
    if (number >= std::size(happenings)) return;
    const bool isAboutShow = code == Code::FailedToShow || code == Code::Ended || code == Code::Closed;
    if (isAboutShow && state != STATE_SHOWING_AD) return;
    Log(std::string("Event ") + kind.name + " ad " + happenings[number] +
        " with placement id: " + std::to_string(placement_id));

    switch (code) {
        case Code::Loaded:
            OnLoaded(kind, placement_id);
            break;
        case Code::Empty:
            SetAdEmpty(std::nullopt, kind.type);
            TrackQuilpulseAdLoadEvent(placement_id, "nofill");
            break;
        case Code::FailedToLoad:
            SetAdEmpty(std::nullopt, kind.type);
            TrackQuilpulseAdLoadEvent(placement_id, "failedToLoad");
            break;
        case Code::AlreadyLoaded:
            SetAdLoaded(std::nullopt, kind.type);
            break;
        case Code::Shown:
            OnShown(kind);
            break;
        case Code::FailedToShow:
            AdCompleted(false);
            break;
        case Code::Clicked:
            TrackEvent(EVENT_CLICK, location_showing.Get(), kind.type, nullptr, true);
            break;
        case Code::Ended:
            completed = true;
            break;
        case Code::Closed:
            AdCompleted(completed);
            TrackEvent(EVENT_FINISHED, location_showing.Get(), kind.type, nullptr, true);
            SetAdEmpty(std::nullopt, kind.type);
            break;
    }
}

void SuperAwesomeWrapper::OnLoaded(const Kind& kind, int placement_id) {
    SetAdLoaded(std::nullopt, kind.type);
    TrackEvent(EVENT_LOADED, location_showing.Get(), kind.type, nullptr, true);
    if (&kind == &interstitial) {
        // For these trackers, an interstitial was seen once it is there.
        const auto impression = GetImpressionData("SuperAwesome", kind.type);
        AnalyticsHelper::TrackAdImpressions(EVENT_SHOW, location_showing.Get(),
                                            {.ad_network_title = title,
                                             .ad_type = kind.type,
                                             .impression_data = impression ? &*impression : nullptr},
                                            TrackersOfLoads);
    }
    TrackQuilpulseAdLoadEvent(placement_id);
}

void SuperAwesomeWrapper::OnShown(const Kind& kind) {
    const auto impression = GetImpressionData("SuperAwesome", kind.type);
    const ImpressionData* record = impression ? &*impression : nullptr;
    AdStarted();
    // There is nothing to watch to its end in a picture.
    completed = &kind == &interstitial;
    TrackEvent(EVENT_SHOW, location_showing.Get(), kind.type, record, &kind == &video);
    if (&kind == &interstitial)
        AnalyticsHelper::TrackAdImpressions(
            EVENT_SHOW, location_showing.Get(),
            {.ad_network_title = title, .ad_type = kind.type, .impression_data = record}, TrackersOfShows);
}

void SuperAwesomeWrapper::TrackQuilpulseAdLoadEvent(int placement_id,
                                                    const std::optional<std::string>& loadFailReason) {
    const auto loaded = std::ranges::find_if(ads, [&](const auto& ad) {
        const std::vector<int> placements = PlacementsOf(*ad);
        return std::ranges::find(placements, placement_id) != placements.end();
    });
    if (loaded != ads.end()) AdService::TrackQuilpulseAdLoadEvent(**loaded, loadFailReason);
}

}
