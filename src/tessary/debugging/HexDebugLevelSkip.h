#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Wins the level with the X key, for developers, where a level has registered for it.
class HexDebugLevelSkip : public Component {
public:
    /// Takes whether the level was won. A later one replaces it.
    void RegisterGameOverCall(engine::Callback<bool> callback) { gameOverCall = std::move(callback); }

protected:
    void OnUpdate() override;
    void OnDestroy() override { gameOverCall = {}; }

private:
    engine::Callback<bool> gameOverCall;
};

}
