#pragma once
#include <string>
#include <vector>

#include "engine/objects/routines/Tween.h"
#include "tessary/collection/view/sets/CollectionSetData.h"

namespace engine {
class Image;
class Label;
class Material;
}

namespace Tessary::Collection {

class CollectionKap;
class PreviewKap;

/// A row of the Sets tab: the animals of a set, an arrow and the prize. When the last animal is complete, the
/// prize waits to be claimed, across restarts.
class CollectionSet : public Component {
public:
    // --- sets without a row ---------------------------------------------------------------------------
    /// In the order of their chests. A chest that completes no animal is left out.
    static AnimalDataList GetAnimalDataList(const CollectionSetData& set);
    /// Nothing for a set without animals.
    static Asset<AnimalData> GetLastAnimalData(const CollectionSetData& set);
    /// Never for a set without animals.
    static bool CanSetBeClaimed(const CollectionSetData& set);
    /// Some animal of it has a piece.
    static bool IsInProgress(const CollectionSetData& set);

    // --- the row --------------------------------------------------------------------------------------
    /// `newSetNumber` counts from 1. `newOnClose` comes when the prize was claimed, `newOnSummonAnimal` when
    /// one that was claimed earlier is tapped.
    void Init(int newSetNumber, const CollectionSetData& set, Action newOnClose,
              engine::Callback<const std::string&> newOnSummonAnimal);
    const std::string& SetName() const { return setName; }
    /// Every animal is there. Never for a set without animals.
    bool IsUnlocked() const;
    /// The prize waits.
    bool CanSetBeClaimed() const;
    /// Whether the animal is one of the set's. The prize is not, but it is refreshed, too.
    bool TryUpdateAnimal(const AnimalData& animal, bool animate);

    void Appear(float time, float delay);
    /// It pulses once, when it has appeared.
    void EnablePulsateAnimation(bool enable) { isPulsateAnimationEnabled = enable; }
    void TryPlayPulsateAnimation();

    bool IsVisibleInside(const SceneObject& rect) const;
    void SetVisibility(bool visible);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;

private:
    bool IsStarted() const;
    void TryUnlockPrizeAnimal();
    void TryUnlockSet(bool animate);
    Routine UnlockSequence();
    void FinishUnlocking();

    void OnPrizeKapClicked(CollectionKap& kap);
    void UpdatePrizeKap();
    void UpdatePrizeKapVisuals();
    void UpdateVisualsBasedOnKapProgress();

    /// All that is seen of the row.
    Ref<SceneObject> scaleObject;
    Ref<PreviewKap> setKapPrefab;
    Ref<SceneObject> setKapParent;
    Ref<engine::Image> arrow;
    Ref<PreviewKap> prizeKap;
    Ref<engine::Label> setTitleText;
    std::vector<Ref<engine::Image>> bgImages;
    /// Of a set that was not started.
    Asset<engine::Material> lockedBgMaterial;

    int setNumber = 0;
    std::string setName;
    bool isPulsateAnimationEnabled = false;
    std::vector<Ref<PreviewKap>> kaps;
    Asset<AnimalData> prize;
    Action onClose;
    engine::Callback<const std::string&> onSummonAnimal;

    engine::TweenSlot scaling;
    engine::TweenSlot arrowScaling;
    RoutineHandle unlocking;
    bool isUnlocking = false;
};

}
