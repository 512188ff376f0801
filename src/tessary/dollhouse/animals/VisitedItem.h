#pragma once
#include "tessary/dollhouse/rules/ItemModel.h"

namespace Tessary::Dollhouse {

class DollhouseAnimal;

/// A thing as its guest knows it. For whom it is, is in `ItemModel`.
class VisitedItem : public ItemModel {
public:
    // --- a visit, in this order ------------------------------------------------------------------
    /// Puts the animal to where it belongs in the order of drawing.
    virtual void ParentAnimal(DollhouseAnimal& animal) const = 0;
    /// Calls back when the animal may go on.
    virtual void StartInteraction(DollhouseAnimal& animal, Action onCompleted) = 0;
    /// At any moment of the visit, without calling back. Harmless when there is none.
    virtual void CancelInteraction(DollhouseAnimal& animal) = 0;
    /// Whether animals can be called away from it.
    virtual bool CanCancelInteraction() const = 0;
    /// The guest has gone inside and is not seen any more.
    virtual bool HasHiddenGuest() const { return false; }
    /// Otherwise the animal walks on.
    virtual bool JumpOut() const = 0;
    /// Where it lands then, if that is not up to the animal.
    virtual std::optional<vec3> TryGetAnimalJumpOutPosition() const = 0;

    // --- its place -------------------------------------------------------------------------------
    virtual SceneObject& GetTransform() const = 0;
    /// To which an animal grows or shrinks on its way here.
    virtual float AnimalScaleAtJumpPos() const = 0;
    /// The animal hangs below a part of it and must not take over its scale.
    virtual bool ControlsAnimalScale() const = 0;
};

}
