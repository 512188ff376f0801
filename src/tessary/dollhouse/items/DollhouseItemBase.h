#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/dollhouse/animals/VisitedItem.h"

namespace engine {
class Collider2D;
class SortingGroup;
}

namespace Tessary::Dollhouse {

class ClickableBackgroundItemBase;
class DollhouseAnimal;
class ItemAnimationsBase;

/// Something in the house that animals use: a seat, a door, a toaster. For whom it is, is in `ItemModel`; a
/// concrete item tells in `Interact` what an animal does with it, and in `Rest` how everything looks when
/// nobody does.
///
/// Its object has a trigger collider with the tag "HubItem".
class DollhouseItemBase : public Component,
                          public VisitedItem,
                          public Quillory::IClickable,
                          public engine::ContentCheck {
public:
    /// By its room, whenever the lock changes. It is idle then, and in a locked room it stands still. Props
    /// hear of it by themselves.
    virtual void Init(bool isLocked);

    void ParentAnimal(DollhouseAnimal& animal) const override;
    void StartInteraction(DollhouseAnimal& animal, Action onCompleted) override;
    void CancelInteraction(DollhouseAnimal& animal) override;
    bool CanCancelInteraction() const override { return true; }
    bool JumpOut() const override { return jumpOut; }
    std::optional<vec3> TryGetAnimalJumpOutPosition() const override;

    // --- its place -------------------------------------------------------------------------------
    vec3 GetAnimalJumpPosition(const AnimalModel* animal) const override;
    bool IsOverlapingAnimal(const engine::Bounds& animal) const override;
    float AnimalScaleAtJumpPos() const override { return animalScaleAtJumpPos; }
    bool ControlsAnimalScale() const override { return static_cast<bool>(animalParent); }
    /// Where a marker shows that animals can come here.
    virtual vec3 HintPosition() const;
    int SortingOrder() const;

    // --- taps, all for its prop ------------------------------------------------------------------
    bool CanClick() const override;
    void OnClickStart(vec3 touchPos) override;
    void OnClickContinue(vec3 touchPos) override;
    void OnClickEnd(vec3 touchPos) override;
    void OnClickCanceled(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;
    /// What would hold a guest for ever, or keep everybody away.
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    void OnWake() override;
    void OnHoverChanged(bool isHoveredOver) override;
    /// Its prop takes taps also while an animal uses it.
    virtual bool PlaysWithGuest() const { return false; }
    /// A tap has brought the prop into its clicked state, or out of it.
    virtual void OnClicked(bool /*isClicked*/) {}

    /// The visit from its beginning to the moment in which the animal may go.
    virtual Routine Interact(Ref<DollhouseAnimal> animal) = 0;
    /// After every visit, whether it was complete or not: silences, colours, places and skins as they were.
    /// By itself it shows the idle animations.
    virtual void Rest(DollhouseAnimal& animal);

    /// How much it grows while an animal hovers over it.
    float scaleMultiplier = 1.1f;
    Ref<engine::Collider2D> collider;
    Ref<ClickableBackgroundItemBase> clickableItem;
    Ref<SceneObject> animalParent;
    Ref<SceneObject> jumpOutPos;

private:
    std::vector<ItemAnimationsBase*> Animations() const;
    Routine Visit(Ref<DollhouseAnimal> animal, Action onCompleted);

    Ref<engine::SortingGroup> sortingGroup;
    /// The item itself if there is none.
    Ref<SceneObject> objectToHover;
    bool showHintNotAtAnimalParent = false;
    /// For animals that do not hang below it.
    vec3 animalJumpLocalPos{0};
    float animalScaleAtJumpPos = 1;
    bool jumpOut = true;

    RoutineHandle interaction;
    vec3 initScale{1};
    engine::TweenSlot hovering;
};

}
