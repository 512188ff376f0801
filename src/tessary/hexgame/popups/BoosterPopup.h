#pragma once
#include "tessary/analytics/ads/AdPopup.h"
#include "tessary/shared/world/BoosterType.h"

namespace engine {
class Image;
class Sprite;
}

namespace Tessary::HexGame {

/// Sells boosters for coins.
class BoosterPopup : public Analytics::AdPopup {
public:
    /// Coins for one.
    static constexpr int BOOSTER_PRICE = 10;

    struct Offer {
        BoosterType boosterType;
        int count = 1;
        Asset<engine::Sprite> icon;
        Action onBought;
        Action onNotEnoughCoins = {};
        Action onClose = {};
    };
    void Init(Offer offer);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> boosterIcon;
    Ref<engine::Label> boosterCountText;
};

}
