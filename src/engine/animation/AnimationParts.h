#pragma once
#include "engine/animation/SkeletonData.h"

namespace engine {

// How animations are put together from others, while a rig is read.

/// The keys of a bone or slot, fresh ones if there are none.
Animation::BoneKeys& KeysOfBone(Animation& animation, int bone);
Animation::SlotKeys& KeysOfSlot(Animation& animation, int slot);

/// Adds the keys of another one, so many seconds later.
void AddLater(Animation& into, const Animation& part, float seconds);
/// Takes what the other one has keys for from there.
void TakeOver(Animation& into, const Animation& other);
void SortKeys(Animation& animation);
float LastKeyOf(const Animation& animation);

/// Left and right change places: "arm-left" does what "arm-right" did.
Animation Mirrored(const Animation& original, const SkeletonData& rig);
void MirrorKeys(Animation::BoneKeys& keys);

}
