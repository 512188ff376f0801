#include "quillory/ads/kidoz/KidozWrapper.h"

#include "engine/native/Native.h"
#include "quillory/ads/OnMainThread.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/PrivacySettings.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {

void Log(const std::string& text) {
    SDKDebug::Log(SDKDebug::ServiceName::Kidoz, "Kidoz: " + text);
}

}

/// One type of ad, in the words of the log and of the SDK.
struct KidozWrapper::Kind {
    const char* type;
    /// "Load interstitial ad"
    const char* asked;
    /// "Rewarded video loaded", but "Rewarded video ad shown"
    const char* name;
    const char* shown;
    const char* load;
    const char* isLoaded;
    const char* show;
    Ref<AdData> KidozWrapper::* last;
    /// There is nothing to watch to its end in a picture.
    bool isCompletedAtOnce;
};

const KidozWrapper::Kind KidozWrapper::interstitial{"interstitial",
                                                    "interstitial ad",
                                                    "Interstitial ad",
                                                    "Interstitial ad",
                                                    "loadInterstitial",
                                                    "isInterstitialLoaded",
                                                    "showInterstitial",
                                                    &KidozWrapper::lastInterstitialLoad,
                                                    true};
const KidozWrapper::Kind KidozWrapper::rewardedVideo{"video",
                                                     "video ad",
                                                     "Rewarded video",
                                                     "Rewarded video ad",
                                                     "loadRewardedVideo",
                                                     "isRewardedVideoLoaded",
                                                     "showRewardedVideo",
                                                     &KidozWrapper::lastRewardedLoad,
                                                     false};

const KidozWrapper::Kind* KidozWrapper::FindKind(std::string_view type) {
    for (const Kind* kind : {&interstitial, &rewardedVideo})
        if (kind->type == type) return kind;
    return nullptr;
}

void KidozWrapper::Register() {
    AdServices::Register(std::make_shared<KidozWrapper>());
}

void KidozWrapper::SetData(const AppConfigAdNetwork& data) {
    AdService::SetData(data);
    const bool isOver = PrivacySettings::age_over_kids_protection_limit;
    dev_id = isOver ? data.settings.key1_no_comp : data.settings.key1;
    token = isOver ? data.settings.key2_no_comp : data.settings.key2;
}

template <const KidozWrapper::Kind& kind>
std::shared_ptr<engine::NativeObject> KidozWrapper::Listener() {
    using Self = KidozWrapper;
    return std::make_shared<engine::NativeProxy>(
        "com.quillory.kidoz.AdListener",                                    //
        "onLoaded", OnMainThread(this, &Self::OnLoaded<kind>),              //
        "onFailedToLoad", OnMainThread(this, &Self::OnFailedToLoad<kind>),  //
        "onFailedToShow", OnMainThread(this, &Self::OnFailedToShow<kind>),  //
        "onImpression", OnMainThread(this, &Self::OnImpression<kind>),      //
        "onShown", OnMainThread(this, &Self::OnShown<kind>),                //
        "onClosed", OnMainThread(this, &Self::OnClosed<kind>),              //
        "onRewardReceived", OnMainThread(this, &Self::OnReward));
}

void KidozWrapper::Init() {
    SDKDebug::InitDebugService(SDKDebug::ServiceName::Kidoz);
    if (dev_id.empty() || token.empty()) return;
    sdk = engine::Native::Class(SDK_CLASS);
    sdk->Call("init", dev_id, token);
    sdk->Call("setInterstitialListener", Listener<interstitial>());
    sdk->Call("setRewardedVideoListener", Listener<rewardedVideo>());
    Log("Init");
    state = STATE_ENABLED;
}

bool KidozWrapper::LoadAd(AdData& ad, const std::optional<AdPreferences>&) {
    const Kind* kind = FindKind(ad.type);
    if (ad.state != AdData::STATE_EMPTY || !kind) return false;
    try {
        Log(std::string("Load ") + kind->asked);
        ad.SetStartedLoading();
        this->*kind->last = ad;
        sdk->Call(kind->load, false);
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("Kidoz LoadAd exception: ") + error.what());
        return false;
    }
}

bool KidozWrapper::ShowAd(AdData& ad) {
    AdService::ShowAd(ad);
    const Kind* kind = FindKind(ad.type);
    try {
        if (!kind || !sdk->Call<bool>(kind->isLoaded)) return false;
        Log(std::string("Show ") + kind->asked);
        ad.SetEmpty();
        sdk->Call(kind->show);
        state = STATE_SHOWING_AD;
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("Kidoz ShowAd exception: ") + error.what());
        return false;
    }
}

// --- what the SDK tells --------------------------------------------------------------------------

template <const KidozWrapper::Kind& kind>
void KidozWrapper::OnLoaded(const std::string& value) {
    Log(std::string(kind.name) + " loaded " + value);
    SetAdLoaded(std::nullopt, kind.type);
    TrackQuilpulseAdLoadEvent(this->*kind.last);
    TrackEvent(EVENT_LOADED, location_showing.Get(), kind.type, nullptr, true);
}

/// Reported first, so that the report has the number of the attempt that failed.
template <const KidozWrapper::Kind& kind>
void KidozWrapper::OnFailedToLoad(const std::string& value) {
    Log(std::string(kind.name) + " failed to load" + (&kind == &interstitial ? "" : " " + value));
    TrackQuilpulseAdLoadEvent(this->*kind.last, "failedToLoad");
    SetAdFailedToLoad(std::nullopt, kind.type);
}

template <const KidozWrapper::Kind& kind>
void KidozWrapper::OnFailedToShow(const std::string& value) {
    Log(std::string(kind.shown) + " failed to show " + value);
    SetAdFailedToLoad(std::nullopt, kind.type);
    AdCompleted(false);
}

template <const KidozWrapper::Kind& kind>
void KidozWrapper::OnImpression(const std::string& value) {
    Log(std::string(kind.name) + " impression " + value);
    const auto impression = GetImpressionData("Kidoz", kind.type);
    AdStarted();
    completed = kind.isCompletedAtOnce;
    TrackEvent(EVENT_SHOW, location_showing.Get(), kind.type, impression ? &*impression : nullptr, true);
}

template <const KidozWrapper::Kind& kind>
void KidozWrapper::OnShown(const std::string& value) {
    Log(std::string(kind.shown) + " shown " + value);
}

void KidozWrapper::OnReward(const std::string& value) {
    Log("Rewarded video ad reward received " + value);
    completed = true;
}

template <const KidozWrapper::Kind& kind>
void KidozWrapper::OnClosed(const std::string& value) {
    Log(std::string(kind.shown) + " closed" + (&kind == &interstitial ? "" : " " + value));
    AdCompleted(completed);
    TrackEvent(EVENT_FINISHED, location_showing.Get(), kind.type, nullptr, true);
}

}
