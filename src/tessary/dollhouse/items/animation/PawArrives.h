#pragma once
#include "engine/animation/AnimationState.h"
#include "engine/objects/routines/Routine.h"

namespace Tessary::Dollhouse {

/// The moment in which an animal has reached what it reaches for: the first event of its animation, or the
/// end of one without events.
engine::Routine PawArrives(engine::TrackEntryRef move);

}
