#pragma once
#include "engine/maths/Maths.h"
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

class AnimalModel;

/// An item as the rules of the house see it, without its picture: which animal it is for. One in the child's
/// hand hovers over it, one on its way has reserved it, and one that has arrived uses it. Whoever gives up,
/// is picked up or goes gives everything back.
class ItemModel {
public:
    virtual ~ItemModel() = default;

    // --- whom it is for --------------------------------------------------------------------------
    /// Whether an animal that comes by itself may have it. Some items look at the animal, too; nothing stands
    /// for any.
    virtual bool CanReserve(const AnimalModel* animal) const;
    /// Whether the animal has reserved it and may begin now.
    bool CanInteract(const AnimalModel& animal) const;
    /// Whether the animal hovers over it, has reserved it or uses it.
    bool IsFor(const AnimalModel& animal) const;
    bool IsHoveredOver() const { return static_cast<bool>(hoveringAnimal); }
    bool IsInteracting() const { return static_cast<bool>(interactingAnimal); }
    /// While the child looks for a place for an animal.
    bool CanShowHint() const { return !reservedAnimal && !interactingAnimal; }

    // --- from the hand to the seat ---------------------------------------------------------------
    bool TryHoverOver(AnimalModel& animal);
    /// Takes it away from an animal that is still on its way. Whether it may is for the caller to know.
    virtual void Reserve(AnimalModel& animal);
    void SetAsInteracting(AnimalModel& animal);
    /// It is free again; the callback is for the animal.
    void EndInteraction(const Action& callback = {});
    /// Gives back whatever this animal has of it.
    virtual void Release(AnimalModel& animal);

    // --- where it is -----------------------------------------------------------------------------
    /// Where animals jump to. Some items have a place for each; nothing asks for the last one.
    virtual vec3 GetAnimalJumpPosition(const AnimalModel* animal) const = 0;
    /// Whether the middle of the animal lies on it.
    virtual bool IsOverlapingAnimal(const engine::Bounds& animal) const = 0;
    /// Animals walk into a door; onto everything else they jump.
    virtual bool IsDoor() const { return false; }

protected:
    virtual void OnHoverChanged(bool /*isHoveredOver*/) {}

    /// On its way here.
    Ref<AnimalModel> reservedAnimal;

private:
    void CancelHoverOver();

    Ref<AnimalModel> hoveringAnimal;
    Ref<AnimalModel> interactingAnimal;
};

}
