#pragma once
#include "tessary/collection/AnimalData.h"
#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Label;
}
namespace Tessary::Collection {
class KapVisualsUI;
}

namespace Tessary::Dollhouse {

class KapPiecesPriceData;

/// An egg with a number of pieces and, if they complete it, the animal that comes out.
class BuyKapPiecesPopupItem : public Component {
public:
    void Init(const Collection::AnimalData& animal, int piecesCount, bool showAnimal);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<Collection::KapVisualsUI> kapVisualsEgg;
    Ref<engine::Label> piecesCountText;
    Ref<Collection::KapVisualsUI> kapVisualsAnimal;
    /// Between the two.
    Ref<SceneObject> arrow;
};

/// Sells the missing pieces of an animal for coins: one, or all of them for less.
class BuyKapPiecesPopup : public Shared::UI::PopupBase {
public:
    /// Right after the popup was shown. `newOnNotEnoughCoins` gets the number of coins that were missing.
    void Init(const Collection::AnimalData& animal, Action newOnBought,
              engine::Callback<int> newOnNotEnoughCoins = {});

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    struct Offer {
        int pieces = 0;
        int price = 0;
    };
    void Buy(Offer offer);

    /// With one missing piece, and with more.
    Ref<SceneObject> fullPopup;
    Ref<SceneObject> dividedPopup;
    Ref<BuyKapPiecesPopupItem> item;
    Ref<BuyKapPiecesPopupItem> itemLeft;
    Ref<BuyKapPiecesPopupItem> itemRight;
    Ref<Shared::UI::ButtonBase> priceButtonLeft;
    Ref<Shared::UI::ButtonBase> priceButtonRight;
    Ref<engine::Label> priceTextLeft;
    Ref<engine::Label> priceTextRight;
    Asset<KapPiecesPriceData> priceData;
    Ref<engine::Label> discountText;

    std::string animalKey;
    Action onBought;
    engine::Callback<int> onNotEnoughCoins;
    Offer offerLeft;
    Offer offerRight;
};

}
