#include "tessary/hexgame/presentation/popups/BoosterPopup.h"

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

void BoosterPopup::Init(BoosterType boosterType, int count, Asset<engine::Sprite> icon, Action onBought,
                        Action onNotEnoughCoins, Action onClose) {
    const int price = count * BOOSTER_PRICE;
    const auto buy = [boosterType, price, onBought] {
        onBought();
        const std::string name(engine::NameOf(boosterType));
        Analytics::GameplayAnalytics::TrackCoinsSpend("Booster popup (" + name + ")", price);
    };
    AdPopup::Init({.type = AdPopupType::CoinsOnly,
                   .onClose = std::move(onClose),
                   .price = price,
                   .onBought = {this, buy},
                   .onNotEnoughCoins = std::move(onNotEnoughCoins)});
    boosterIcon->SetSprite(std::move(icon));
    boosterCountText->SetText(std::to_string(count));
}

}
