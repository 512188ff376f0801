#pragma once
#include "tessary/dollhouse/rules/HouseModel.h"

namespace Tessary::Dollhouse {

class DollhouseCameraController;
class Water;

/// The house as everything in it knows it: its rules, the child's view of it, and whether the child may touch
/// anything now.
class House : public HouseModel {
public:
    /// Fingers may move animals, rooms and the camera, or no longer.
    Event<bool> OnInputStateChanged;
    virtual bool IsTouchEnabled() const = 0;
    /// Does nothing while eggs hatch or rooms open: their end enables it.
    virtual void EnableInput() = 0;
    virtual void DisableInput() = 0;

    virtual bool IsHatchingEggs() const = 0;
    virtual Dollhouse::Water& Water() const = 0;
    virtual DollhouseCameraController& CameraController() const = 0;
};

}
