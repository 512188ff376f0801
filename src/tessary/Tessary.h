#pragma once
#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"

/// The game. These few names of the engine are used everywhere in it.
namespace Tessary {

using engine::Action;
using engine::Asset;
using engine::Component;
using engine::Event;
using engine::Ref;
using engine::Routine;
using engine::RoutineHandle;
using engine::SceneObject;
using engine::Seconds;
using engine::vec2;
using engine::vec3;

}
