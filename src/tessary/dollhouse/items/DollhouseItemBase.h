#pragma once
#include "engine/authored/ContentCheck.h"
#include "engine/time/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/dollhouse/rules/ItemModel.h"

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
                          public ItemModel,
                          public Quillory::IClickable,
                          public engine::ContentCheck {
public:
    /// By its room, whenever the lock changes. It is idle then, and in a locked room it stands still. Props
    /// hear of it by themselves.
    virtual void Init(bool isLocked);

    // --- a visit, in this order ------------------------------------------------------------------
    /// Puts the animal to where it belongs in the order of drawing.
    void ParentAnimal(DollhouseAnimal& animal) const;
    /// Calls back when the animal may go on.
    virtual void StartInteraction(DollhouseAnimal& animal, Action onCompleted);
    /// At any moment of the visit, without calling back. Harmless when there is none.
    virtual void CancelInteraction(DollhouseAnimal& animal);
    /// Whether animals can be called away from it.
    virtual bool CanCancelInteraction() const { return true; }

    /// Otherwise the animal walks on.
    bool JumpOut() const { return jumpOut; }
    /// Where it lands then, if that is not up to the animal.
    std::optional<vec3> TryGetAnimalJumpOutPosition() const;

    // --- its place -------------------------------------------------------------------------------
    vec3 GetAnimalJumpPosition(const AnimalModel* animal) const override;
    bool IsOverlapingAnimal(const engine::Bounds& animal) const override;
    /// To which an animal grows or shrinks on its way here.
    float AnimalScaleAtJumpPos() const { return animalScaleAtJumpPos; }
    /// The animal hangs below a part of it and must not take over its scale.
    bool ControlsAnimalScale() const { return static_cast<bool>(animalParent); }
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
    int GetPriority() const override { return 0; }

    void Fields(engine::FieldVisitor& field) override;
    /// What would hold a guest for ever, or keep everybody away.
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    void OnWake() override;
    void OnHoverChanged(bool isHoveredOver) override;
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
