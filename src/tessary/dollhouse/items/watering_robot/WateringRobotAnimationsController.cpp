#include "tessary/dollhouse/items/watering_robot/WateringRobotAnimationsController.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/authored/EnumNames.h"
#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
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

engine::TrackEntryRef WateringRobotAnimationsController::PlayAnimation(WateringRobotAnim anim,
                                                                       Shared::Direction dir, bool loop) {
    const auto found = std::ranges::find_if(
        animationsList, [&](const auto& known) { return known.anim == anim && known.dir == dir; });
    if (found == animationsList.end() || found->animName.empty()) {
        engine::Log::Error("Animation not found: " + std::string(engine::NameOf(anim)) + " " +
                           std::string(engine::NameOf(dir)));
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
