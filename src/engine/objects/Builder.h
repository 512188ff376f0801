#pragma once
#include <string>

#include "engine/objects/SceneObject.h"

namespace engine {

/// Makes objects that sleep until they enter a scene: templates never do.
class Builder {
public:
    static SceneObject& New(std::string name);
    static void Adopt(SceneObject& parent, SceneObject& child);
    static SceneObject& Copy(const SceneObject& original);
};

}
