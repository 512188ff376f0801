#include "quillory/base/ads/PanelAdController.h"

#include "quillory/base/ads/AdServices.h"
#include "quillory/base/club/SubscriptionFacade.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {
const engine::Registered<PanelAdController> registered{
    engine::Registered<PanelAdController>("PanelAdController").Calls("Hide", &PanelAdController::Hide)};
}

void PanelAdController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animationOnClose", animationOnClose);
    field("autoShow", autoShow);
    field("autoClose", autoClose);
}

void PanelAdController::OnStart() {
    if (autoShow && state == STATE_DISABLED) {
        state = STATE_WAITING;
        Show();
    }
    printLogs = SDKDebug::IsServiceInTestMode(SDKDebug::ServiceName::QuilAds);
}

void PanelAdController::OnUpdate() {
    if (state == STATE_WAITING) Show();
}

void PanelAdController::Show() {
    if (!SubscriptionFacade::ConfigIsLoaded() || !SubscriptionFacade::PromoAdsEnabled()) return;
    if (printLogs) QuilLogger::Log("PanelAdController.Show");
    if (state == STATE_SHOWING) return;

    const AdLocationKeyword& place = AdLocation::KEYWORD_START_PANEL;
    const bool canShow = wasRefused ? AdServices::IsAdReady(place, true) : AdServices::CanShowAd(place, true);
    wasRefused = wasRefused || (!canShow && AdServices::state == AdServices::STATE_ENABLED);
    if (canShow) AdServices::ShowAd(place);
    state = canShow ? STATE_SHOWING : STATE_WAITING;
}

void PanelAdController::Hide() {
    if (printLogs) QuilLogger::Log("PanelAdController.Hide");
    AdServices::HidePanelAd(animationOnClose);
    state = STATE_DISABLED;
}

void PanelAdController::OnDestroy() {
    if (autoClose) Hide();
}

}
