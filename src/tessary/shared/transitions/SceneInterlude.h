#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

enum class Scene;

/// What may come between two scenes, such as an advertisement.
class SceneInterlude : public Component {
public:
    /// The player is on the way from this scene to another one.
    virtual void OnSceneLeft(Scene left) = 0;
    /// False when nothing plays; `onEnd` is not called then. `place` is what the player left the scene from.
    virtual bool TryPlay(Scene left, std::string_view place, const Action& onEnd) = 0;
};

}
