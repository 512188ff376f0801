#include "engine/animation/Animation.h"

#include <cmath>

namespace engine {

void Blend(SkeletonPose& from, const SkeletonPose& to, float share) {
    for (std::size_t i = 0; i < from.bones.size(); ++i) {
        BonePose& bone = from.bones[i];
        const BonePose& target = to.bones[i];
        bone.move = Mix(bone.move, target.move, share);
        bone.scale = Mix(bone.scale, target.scale, share);
        // The short way, so that nobody unwinds a somersault.
        bone.degrees += std::remainder(target.degrees - bone.degrees, 360.0f) * share;
    }
    for (std::size_t i = 0; i < from.slots.size(); ++i) {
        from.slots[i].color = Mix(from.slots[i].color, to.slots[i].color, share);
        from.slots[i].attachment = to.slots[i].attachment;
    }
    from.order = to.order;
}

void Animation::Apply(SkeletonPose& pose, float time) const {
    for (const BoneKeys& keys : bones) {
        BonePose& bone = pose.bones[static_cast<std::size_t>(keys.bone)];
        if (!keys.move.IsEmpty()) bone.move = keys.move.At(time);
        if (!keys.scale.IsEmpty()) bone.scale = keys.scale.At(time);
        if (!keys.degrees.IsEmpty()) bone.degrees = keys.degrees.At(time);
    }
    for (const SlotKeys& keys : slots) {
        SlotPose& slot = pose.slots[static_cast<std::size_t>(keys.slot)];
        if (!keys.color.IsEmpty()) slot.color = keys.color.At(time);
        if (const int* attachment = keys.attachment.At(time)) slot.attachment = *attachment;
    }
    if (const DrawOrder* changed = order.At(time)) pose.order = changed;
}

}
