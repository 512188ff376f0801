#include "tessary/hexgame/popups/BoosterPopup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/analytics/GameplayAnalytics.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<BoosterPopup> registered{"BoosterPopup"};
}

void BoosterPopup::Fields(engine::FieldVisitor& field) {
    AdPopup::Fields(field);
    field("boosterIcon", boosterIcon);
    field("boosterCountText", boosterCountText);
}

void BoosterPopup::Init(Offer offer) {
    const int price = offer.count * BOOSTER_PRICE;
    const auto buy = [boosterType = offer.boosterType, price, onBought = std::move(offer.onBought)] {
        onBought();
        const std::string name(engine::NameOf(boosterType));
        Analytics::GameplayAnalytics::TrackCoinsSpend("Booster popup (" + name + ")", price);
    };
    AdPopup::Init({.type = AdPopupType::CoinsOnly,
                   .onClose = std::move(offer.onClose),
                   .price = price,
                   .onBought = {this, buy},
                   .onNotEnoughCoins = std::move(offer.onNotEnoughCoins)});
    boosterIcon->SetSprite(std::move(offer.icon));
    boosterCountText->SetText(std::to_string(offer.count));
}

}
