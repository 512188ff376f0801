#pragma once
#include "engine/animation/SkeletonData.h"
#include "engine/files/Json.h"

namespace engine {

/// Adds a skin for every colour, every pair of colours, and whatever else the "dyes" of a rig ask for. Throws
/// `JsonError`.
void AddDyedSkins(SkeletonData& rig, const Json& dyes);

}
