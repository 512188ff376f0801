#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {
class SceneObject;
}

namespace app {

/// What a player can see: which objects are there, and where they are on the screen.
class Sight {
public:
    /// In the order of the scenes, parents first.
    static std::vector<engine::SceneObject*> ActiveObjects();

    /// In pixels from the lower left: an element's rectangle, or the room that a thing of the world takes
    /// before the main camera. Nothing for what has no size, such as a folder of other objects, or lies
    /// behind the camera.
    static std::optional<engine::Rectangle> RectOnScreen(const engine::SceneObject& object);
    /// Where a finger would press to hit it, nothing while it cannot be seen.
    static std::optional<engine::vec2> CentreOnScreen(const engine::SceneObject& object);

    /// Where the first object of that name lies that can be seen; "Tray/Slot" is the end of a path.
    static std::optional<engine::vec2> Find(std::string_view name);
    /// What helps whoever looked for it in vain. Compares the name with all others, which takes a while.
    static std::string WhyNotFound(std::string_view name);

    /// Every active object with its name, path, components, place on the screen and text, as JSON.
    static std::string Describe();
};

}
