#pragma once
// The engine's names that every package uses.
#include "engine/authored/Asset.h"
#include "engine/events/Event.h"
#include "engine/objects/routines/Task.h"
#include "engine/objects/SceneObject.h"

namespace Quillory {

using engine::Action;
using engine::Asset;
using engine::Callback;
using engine::Event;
using engine::Ref;

using engine::Delay;
using engine::NextFrame;
using engine::Routine;
using engine::Seconds;
using engine::Task;
using engine::Until;

}
