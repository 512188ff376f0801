#include "tessary/analytics/ads/AdServicesWrapper.h"

#include "quillory/base/ads/AdServices.h"
#include "tessary/analytics/AnalyticsWrapper.h"
#include "tessary/shared/popups/GlobalMessage.h"

namespace Tessary::Analytics {

using Quillory::AdServices;

namespace {

const engine::Registered<AdServicesWrapper> registered{"AdServicesWrapper"};

void TrackAd(std::string_view category, std::string_view action, std::string_view label) {
    AnalyticsWrapper::TrackEvent("Monetization", category, action, label);
    AnalyticsWrapper::TrackGameplayMinuteTimeGroupEvent("Ads evolution", category, action);
}

}

void AdServicesWrapper::OnWake() {
    MonoSingleton::OnWake();
    if (IsKept() && !Object().Parent()) Object().SetPersistent();
}

bool AdServicesWrapper::PlayAdRewarded(const Quillory::AdLocationKeyword& location,
                                       const engine::Callback<bool>& onAdFinished, std::string_view action,
                                       std::string_view label) {
    if (!AdServices::CanShowAd(location, true)) {
        if (const auto message = Shared::UI::GlobalMessage::Instance) message->ShowAdNotAvailable();
        return false;
    }
    if (!AdServices::ShowAd(location, onAdFinished)) return false;
    TrackAd("Rewarded ads", action, label);
    return true;
}

bool AdServicesWrapper::PlayAdInterstitial(const Action& onAdFinished, std::string_view action,
                                           std::string_view label) {
    if (!AdServices::ShowAd(Quillory::AdLocation::KEYWORD_BETWEEN_SCENES)) return false;
    TrackAd("Interstitial ads", action, label);
    Instance()->ShowInterstitial(onAdFinished);
    return true;
}

void AdServicesWrapper::ShowInterstitial(const Action& onAdFinished) {
    Stop(cachedCoroutine);
    cachedCoroutine = Run(WaitForEnd(onAdFinished));
}

Routine AdServicesWrapper::WaitForEnd(Action onAdFinished) {
    while (AdServices::state == AdServices::STATE_SHOWING_AD) co_await engine::NextFrame;
    onAdFinished();
    cachedCoroutine = {};
}

}
