#pragma once
#include "engine/drawing/DrawList.h"

namespace engine {

/// Whether a batch shows so much of its picture that the device would take its whole size and not the halved
/// one.
bool ShowsAllPixels(const DrawList& list, const DrawList::Batch& batch, const mat4& toClip);

}
