#pragma once
#include "engine/authored/FieldReader.h"

namespace engine {

/// Loads every rig and every set of clips and tells what is wrong with them: missing pictures, bones, slots,
/// clips and animations, lengths that nobody would wait for, events that the game would wait for in vain.
AuthoringErrors CheckAnimationAssets();

}
