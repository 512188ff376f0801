#include "tessary/analytics/ads/AdPopup.h"

#include "engine/ui/Label.h"
#include "tessary/analytics/ads/AdServicesWrapper.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/popups/GlobalMessage.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Tessary::Shared::AudioController;
using Tessary::Shared::UI::GlobalMessage;

namespace Tessary::Analytics {

namespace {
const engine::Registered<AdPopup> registered{"AdPopup"};
}

void AdPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("adButton", adButton);
    field("buyButton", buyButton);
    field("priceText", priceText);
}

void AdPopup::Init(Offer newOffer) {
    RemoveCallbacks();
    offer = std::move(newOffer);
    OnClose.Add(this, &AdPopup::OnClosePopup);
    if (adButton) adButton->OnClick.Add(this, &AdPopup::OnWatchAdButtonClicked);
    if (buyButton) buyButton->OnClick.Add(this, &AdPopup::OnBuyButtonClicked);

    EnableAdButton(CanShowAdButton(offer->type));
    EnableBuyButton(CanShowCoinsButton(offer->type));
    if (buyButton && CanShowCoinsButton(offer->type)) priceText->SetText(std::to_string(offer->price));
}

void AdPopup::RemoveCallbacks() {
    if (!offer) return;
    offer.reset();
    OnClose.Remove(this, &AdPopup::OnClosePopup);
    if (adButton) adButton->OnClick.Remove(this, &AdPopup::OnWatchAdButtonClicked);
    if (buyButton) buyButton->OnClick.Remove(this, &AdPopup::OnBuyButtonClicked);
}

void AdPopup::EnableAdButton(bool enable) {
    if (adButton) adButton->Object().SetActive(enable);
}

void AdPopup::EnableBuyButton(bool enable) {
    if (buyButton) buyButton->Object().SetActive(enable);
}

void AdPopup::OnWatchAdButtonClicked() {
    AudioController::PlayButtonClick();
    const Offer taken = *offer;
    const engine::Callback<bool> onFinished(engine::Forever, [taken](bool success) {
        taken.onAdFinished(success);
        if (!success) taken.onClose();
    });
    if (!AdServicesWrapper::PlayAdRewarded(taken.adLocation, onFinished, taken.action, taken.label)) return;

    RemoveCallbacks();
    Close();
}

void AdPopup::OnBuyButtonClicked() {
    AudioController::PlayButtonClick();
    const Offer taken = *offer;
    if (Shared::CoinsController::Instance->TryBuy(taken.price)) {
        // First of all, so that nothing can be bought twice.
        RemoveCallbacks();
        taken.onBought();
    } else {
        if (GlobalMessage::Instance) GlobalMessage::Instance->ShowNotEnoughCoins();
        taken.onNotEnoughCoins();
    }
}

void AdPopup::OnClosePopup() {
    const Action onClose = offer->onClose;
    RemoveCallbacks();
    onClose();
}

}
