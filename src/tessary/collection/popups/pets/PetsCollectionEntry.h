#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/collection/AnimalDataManager.h"
#include "tessary/collection/popups/PieceProgress.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace Tessary::Collection {

class KapVisualsBase;

/// An animal in the list. One of which there is no piece yet takes no taps.
class PetsCollectionEntry : public Shared::UI::AnimatableButton {
public:
    Event<PetsCollectionEntry&> OnKapSelected;

    void Initialize(const std::string& animalKey);

    const Asset<AnimalData>& Animal() { return animalDataItem.AnimalData(); }
    const std::string& AnimalKey() const { return animalDataItem.Name; }
    /// The number of its colours.
    int Rarity() { return static_cast<int>(Animal()->ColorTypes.size()); }
    bool IsUnlocked() { return Animal()->IsUnlocked; }
    bool IsInProgress() { return !IsUnlocked() && Animal()->PiecesCollected > 0; }
    bool CanBeTapped() { return IsUnlocked() || IsInProgress(); }

    void Select(bool select);
    void ShowNewEntryNotification(bool show);
    bool IsNewEntryNotificationShown() const;
    void ScaleFromZeroToDefault();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    static constexpr float SCALE_DURATION_SECONDS = 0.2f;

    AnimalDataItem animalDataItem;
    Ref<KapVisualsBase> kapVisuals;
    PieceProgress progress;
    /// Over an animal of which there is nothing yet.
    Ref<SceneObject> lockedColorFilter;
    Ref<SceneObject> highlightObject;
    Ref<engine::Image> newEntryNotificationRenderer;

    vec3 defaultScale{1};
    engine::TweenSlot scalingUp;
};

}
