#pragma once

namespace Tessary::Shared {

/// The tracks of a skeleton: a body can walk, look to the left and laugh at the same time.
enum class AnimationTrack { Movement, Direction, Emotion };

}
