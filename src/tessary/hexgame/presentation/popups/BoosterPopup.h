#pragma once
#include "tessary/frame/ui/popups/AdPopup.h"
#include "tessary/hexgame/play/boosters/BoosterType.h"

namespace engine {
class Image;
class Sprite;
}

namespace Tessary::HexGame {

/// Sells boosters for coins.
class BoosterPopup : public Shared::UI::AdPopup {
public:
    /// Coins for one.
    static constexpr int BOOSTER_PRICE = 10;

    void Init(BoosterType boosterType, int count, Asset<engine::Sprite> icon, Action onBought,
              Action onNotEnoughCoins, Action onClose);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Image> boosterIcon;
    Ref<engine::Label> boosterCountText;
};

}
