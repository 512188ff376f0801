#pragma once
#include "engine/maths/Maths.h"
#include "tessary/shared/coins/CoinsSpawner.h"

namespace Tessary::HexGame {

/// Coins that something on the board pays.
struct CoinsSpawnSettings {
    int count = 0;
    /// Where they come from, in the world and on the board.
    vec3 pos{0};
    engine::ivec3 cell{0};
    float forceMultiplier = 1;
};

/// Pays coins out of the board: they start among its rows and fly over everything else.
class HexGameCoinsSpawner : public Shared::CoinsSpawner {
public:
    using CoinsSpawner::SpawnCoins;
    void SpawnCoins(const CoinsSpawnSettings& settings);

protected:
    void OnWake() override;
    void OnUpdate() override;
    SceneObject& CoinTarget() const override { return *target; }

private:
    /// Where the board's camera sees the counter, which lies before another one.
    Ref<SceneObject> target;
};

}
