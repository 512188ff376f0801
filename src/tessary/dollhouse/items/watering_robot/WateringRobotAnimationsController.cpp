#include "tessary/dollhouse/items/watering_robot/WateringRobotAnimationsController.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"
#include "engine/text/EnumNames.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
std::string NotFound(WateringRobotAnim anim, Shared::Direction dir) {
    return "Animation not found: " + std::string(engine::NameOf(anim)) + " " +
           std::string(engine::NameOf(dir));
}
const engine::Registered<WateringRobotAnimationsController> registered{"WateringRobotAnimationsController"};
}

void WateringRobotAnimation::Fields(engine::FieldVisitor& field) {
    field("anim", anim);
    field("animName", animName);
    field("dir", dir);
    field("sfx", sfx);
}

void WateringRobotAnimationsController::Fields(engine::FieldVisitor& field) {
    ItemSpineAnimationsController::Fields(field);
    field("animationsList", animationsList);
    field("flySfx", flySfx);
}

void WateringRobotAnimationsController::FindFaults(std::vector<std::string>& faults) {
    using enum WateringRobotAnim;
    using Shared::Direction;
    const auto look = [&](WateringRobotAnim anim, Direction dir) {
        if (!FindAnimation(anim, dir)) faults.push_back(NotFound(anim, dir));
    };
    for (const auto anim : {Idle, IdleSleep, AwakeStart, AwakeEnd}) look(anim, Direction::Neutral);
    for (const auto anim : {Fly, WaterStart, Water, WaterEnd})
        for (const auto dir : {Direction::Left, Direction::Right}) look(anim, dir);
}

const WateringRobotAnimation* WateringRobotAnimationsController::FindAnimation(WateringRobotAnim anim,
                                                                               Shared::Direction dir) const {
    const auto found = std::ranges::find_if(
        animationsList, [&](const auto& known) { return known.anim == anim && known.dir == dir; });
    return found == animationsList.end() || found->animName.empty() ? nullptr : &*found;
}

engine::TrackEntryRef WateringRobotAnimationsController::PlayAnimation(WateringRobotAnim anim,
                                                                       Shared::Direction dir, bool loop) {
    const WateringRobotAnimation* const found = FindAnimation(anim, dir);
    if (!found) {
        engine::Log::Error(NotFound(anim, dir));
        return nullptr;
    }
    const auto entry = ItemSpineAnimationsController::PlayAnimation(found->animName, loop);
    Keep(actionSound, found->sfx, loop);
    return entry;
}

void WateringRobotAnimationsController::PlayFlySfx() {
    if (!flySound) Keep(flySound, flySfx);
}

void WateringRobotAnimationsController::StopFlySfx() {
    Silence(flySound);
}

}
