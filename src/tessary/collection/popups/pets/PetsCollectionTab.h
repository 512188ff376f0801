#pragma once
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace engine {
class Image;
class Sprite;
}

namespace Tessary::Collection {

/// What a tab leaves in the list of animals: those with so many colours, or those of a species.
enum class PetsCollectionTabType { None, Common, Rare, Hopsels, Pompkins, Tinklets, Berrinos, Mythic };

/// A tab that can also be switched off again.
class PetsCollectionTab : public Shared::UI::AnimatableButton {
public:
    // Before its own state changes.
    Event<PetsCollectionTabType> OnTabActivated;
    Event<> OnTabDeactivated;

    PetsCollectionTabType Type() const { return type; }
    bool IsActive() const { return isActive; }
    void SetActive(bool active);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Toggle();

    PetsCollectionTabType type = PetsCollectionTabType::None;
    Ref<engine::Image> tabImage;
    /// May be missing.
    Ref<engine::Image> iconImage;
    Asset<engine::Sprite> activeTabSprite;
    Asset<engine::Sprite> activeIconSprite;
    Asset<engine::Sprite> inactiveTabSprite;
    Asset<engine::Sprite> inactiveIconSprite;

    bool isActive = false;
};

}
