#pragma once
#include "tessary/shared/transitions/SceneInterlude.h"

namespace Tessary::Analytics {

/// Reports the scenes that the player has seen, and shows an ad on the way to the next one.
class AdsBetweenScenes : public Shared::SceneInterlude {
public:
    void OnSceneLeft(Shared::Scene left) override;
    bool TryPlay(Shared::Scene left, std::string_view place, const Action& onEnd) override;
};

}
