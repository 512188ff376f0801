#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/collection/popups/PieceProgress.h"

namespace engine {
class CanvasGroup;
class SkeletonGraphic;
}
namespace Tessary::Shared::UI {
class AnimatableButton;
}

namespace Tessary::Collection {

/// Slides in beside the list and shows the chosen animal, or its egg.
class PetsCollectionInspector : public Component {
public:
    /// Before the skeleton wears the animal's skin.
    Event<engine::SkeletonGraphic&, const AnimalData&> OnUnlockedAnimalDisplayed;

    void Show(const AnimalData& animal);
    void TryHide();

    void ShowNewEntryNotification(bool show);
    Shared::UI::AnimatableButton& SummonButton() const { return *summonButton; }
    Shared::UI::AnimatableButton& AnimalDisplayButton() const { return *animalDisplayButton; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    static constexpr float MOVE_DURATION_SECONDS = 0.5f;
    static constexpr float ALPHA_REVEAL_DURATION_SECONDS = 1;
    static constexpr float ALPHA_HIDE_DURATION_SECONDS = 0.2f;

    void Display(const AnimalData& animal);
    void AnimateIn();
    void MoveTo(float x, engine::TweenOptions options);

    float startLocalXPosition = 0;
    float targetLocalXPosition = 0;
    Ref<engine::CanvasGroup> canvasGroup;
    Ref<engine::Image> newEntryNotificationRenderer;
    Ref<engine::SkeletonGraphic> animalSkeleton;
    Ref<Shared::UI::AnimatableButton> summonButton;
    Ref<Shared::UI::AnimatableButton> animalDisplayButton;
    PieceProgress progress;

    bool isActive = false;
    engine::TweenSlot moving;
    engine::TweenSlot fading;
};

}
