#pragma once
#include "engine/maths/Curve.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/dollhouse/items/paint_cannon/ShotZones.h"

namespace Tessary::Dollhouse {

class PaintBall;

/// Its guest hops on the pedal, and each time paint flies to somewhere in the room.
class DollhousePaintCannon : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    Routine Hop(Ref<DollhouseAnimal> animal);
    /// The pedal is pressed, once in each hop.
    void Press();
    void OnShoot(CannonDirection direction);

    Ref<PaintCannonAnimatorController> animController;
    // Seconds.
    vec2 interactionTimeMinMax{5, 8};
    float jumpDuration = 0.5f;
    /// After each hop.
    float jumpDelay = 0.3f;
    float jumpHeight = 0.5f;
    /// The share of a hop after which the pedal is pressed.
    float jumpLandingProgress = 0.9f;

    /// Their zones are drawn from where the cannon's room begins.
    std::vector<DirectionData> directions;
    /// Added to each of the targets.
    vec3 projectileOffset{0};
    // Where the ball belongs in the order of drawing when it arrives.
    int sortingOrderFloor = 0;
    int sortingOrderWall = 0;
    /// Seconds.
    float defaultShootTime = 0.8f;
    float defaultShootHeight = 1;
    /// The height over the share of the flight.
    engine::Curve projectileCurve;
    engine::Gradient paintGradient;
    Ref<PaintBall> paintBallPrefab;

    bool isPressed = false;
};

}
