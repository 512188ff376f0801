#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {
class CoinsBar;
}
namespace Tessary::Shared::UI {
class ButtonBase;
}

namespace Tessary::Dollhouse {

class HexGamePlayButton;
class PetsCollectionButton;
class RewardStarBar;

/// The elements of one layout of the overlay.
class DollhouseCanvasReferences : public Component {
public:
    HexGamePlayButton& PlayButton() const { return *playButton; }
    PetsCollectionButton& CollectionButton() const { return *collectionButton; }
    Shared::UI::ButtonBase& AvatarButton() const { return *avatarButton; }
    Shared::UI::ButtonBase& SubscriptionButton() const { return *subscriptionButton; }
    Shared::CoinsBar& CoinsBar() const { return *coinsBar; }
    RewardStarBar& StarBar() const { return *starBar; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<HexGamePlayButton> playButton;
    Ref<PetsCollectionButton> collectionButton;
    Ref<Shared::UI::ButtonBase> avatarButton;
    Ref<Shared::UI::ButtonBase> subscriptionButton;
    Ref<Shared::CoinsBar> coinsBar;
    Ref<RewardStarBar> starBar;
};

}
