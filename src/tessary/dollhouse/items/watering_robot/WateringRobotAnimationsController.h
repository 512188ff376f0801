#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "tessary/dollhouse/items/animation/ItemSpineAnimationsController.h"
#include "tessary/shared/animation/Direction.h"

namespace Tessary::Dollhouse {

enum class WateringRobotAnim { Idle, IdleSleep, AwakeStart, AwakeEnd, Fly, Water, WaterStart, WaterEnd };

/// How the robot does something to one side.
struct WateringRobotAnimation {
    WateringRobotAnim anim{};
    std::string animName;
    Shared::Direction dir = Shared::Direction::Neutral;
    /// Is heard until the next one, again and again if the animation is.
    Asset<engine::AudioClip> sfx;

    void Fields(engine::FieldVisitor& field);
};

class WateringRobotAnimationsController : public ItemSpineAnimationsController, public engine::ContentCheck {
public:
    /// Nothing, and a line in the log, where it does not know how.
    engine::TrackEntryRef PlayAnimation(WateringRobotAnim anim, Shared::Direction dir, bool loop);
    /// Its rotor, whatever else it does.
    void PlayFlySfx();
    void StopFlySfx();

    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

private:
    /// Nothing where it does not know how.
    const WateringRobotAnimation* FindAnimation(WateringRobotAnim anim, Shared::Direction dir) const;

    std::vector<WateringRobotAnimation> animationsList;
    Sfx flySfx;

    KeptSound actionSound;
    KeptSound flySound;
};

}
