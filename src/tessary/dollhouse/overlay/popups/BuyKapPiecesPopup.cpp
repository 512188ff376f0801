#include "tessary/dollhouse/overlay/popups/BuyKapPiecesPopup.h"

#include "engine/ui/Label.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/dollhouse/overlay/popups/KapPiecesPriceData.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/popups/GlobalMessage.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Tessary::Collection::AnimalData;
using Tessary::Collection::KapType;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<BuyKapPiecesPopup> registered{"BuyKapPiecesPopup"};
const engine::Registered<BuyKapPiecesPopupItem> registeredItem{"BuyKapPiecesPopupItem"};

/// Percent that all pieces together cost less than one by one.
int Discount(int allPiecesPrice, int singlePiecePrice, int pieces) {
    const float singly = static_cast<float>(singlePiecePrice * pieces);
    return engine::RoundToEven(100 - static_cast<float>(allPiecesPrice) * 100 / singly);
}

}

// --- BuyKapPiecesPopupItem ---------------------------------------------------------------------------------

void BuyKapPiecesPopupItem::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("kapVisualsEgg", kapVisualsEgg);
    field("piecesCountText", piecesCountText);
    field("kapVisualsAnimal", kapVisualsAnimal);
    field("arrow", arrow);
}

void BuyKapPiecesPopupItem::Init(const AnimalData& animal, int piecesCount, bool showAnimal) {
    kapVisualsEgg->SetVisuals(animal, KapType::Egg, false);
    piecesCountText->SetText(std::to_string(piecesCount));
    kapVisualsAnimal->Object().SetActive(showAnimal);
    arrow->SetActive(showAnimal);
    if (showAnimal) kapVisualsAnimal->SetVisuals(animal, KapType::Adult, false);
}

// --- BuyKapPiecesPopup -------------------------------------------------------------------------------------

void BuyKapPiecesPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("fullPopup", fullPopup);
    field("dividedPopup", dividedPopup);
    field("item", item);
    field("itemLeft", itemLeft);
    field("itemRight", itemRight);
    field("priceButtonLeft", priceButtonLeft);
    field("priceButtonRight", priceButtonRight);
    field("priceTextLeft", priceTextLeft);
    field("priceTextRight", priceTextRight);
    field("priceData", priceData);
    field("discountText", discountText);
}

void BuyKapPiecesPopup::OnEnable() {
    PopupBase::OnEnable();
    Listen(priceButtonLeft->OnClick, [this] { Buy(offerLeft); });
    Listen(priceButtonRight->OnClick, [this] { Buy(offerRight); });
}

void BuyKapPiecesPopup::Init(const AnimalData& animal, Action newOnBought,
                             engine::Callback<int> newOnNotEnoughCoins) {
    animalKey = animal.FullKey();
    onBought = std::move(newOnBought);
    onNotEnoughCoins = std::move(newOnNotEnoughCoins);

    const int missing = animal.RequiredPieces - animal.PiecesCollected;
    const bool isDivided = missing > 1;
    fullPopup->SetActive(!isDivided);
    dividedPopup->SetActive(isDivided);
    priceButtonLeft->Object().SetActive(true);
    priceButtonRight->Object().SetActive(isDivided);

    const bool isMulticolor = animal.ColorTypes.size() > 1;
    const Offer one{1, priceData->GetPrice(isMulticolor, 1)};
    const Offer all{missing, priceData->GetPrice(isMulticolor, missing)};
    offerLeft = isDivided ? one : all;
    offerRight = all;
    priceTextLeft->SetText(std::to_string(offerLeft.price));
    priceTextRight->SetText(std::to_string(offerRight.price));
    if (isDivided) {
        itemLeft->Init(animal, 1, false);
        itemRight->Init(animal, missing, true);
        discountText->SetText("-" + std::to_string(Discount(all.price, one.price, missing)) + "%");
    } else {
        item->Init(animal, missing, true);
    }
}

void BuyKapPiecesPopup::Buy(Offer offer) {
    Shared::AudioController::PlayButtonClick();
    int neededCoins = 0;
    if (!Shared::CoinsController::Instance->TryBuy(offer.price, neededCoins)) {
        if (const auto message = Shared::UI::GlobalMessage::Instance) message->ShowNotEnoughCoins();
        onNotEnoughCoins(neededCoins);
        return;
    }
    Analytics::GameplayAnalytics::TrackCoinsSpend("Buy kap pieces popup", offer.price);
    Collection::AnimalManager::Instance->IncreaseCollectedPieces(animalKey, offer.pieces);
    Collection::RewardManager::Instance->RemovePiecesFromRewards(animalKey, offer.pieces);
    Close();
    onBought();
}

}
