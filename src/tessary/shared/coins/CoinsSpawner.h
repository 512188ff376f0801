#pragma once
#include <optional>

#include "tessary/Tessary.h"

namespace Tessary::Shared {

class Coin;
class CoinsBar;

/// Pays coins that fly from a place to the counter.
class CoinsSpawner : public Component {
public:
    void SetReferences(Ref<CoinsBar> coinsPanel);
    /// The balance has them at once; what flies is only a picture of it.
    void SpawnCoins(int count, vec3 pos, float forceMultiplier, std::optional<int> startSortingOrder = {},
                    std::optional<int> endSortingOrder = {});

    void Fields(engine::FieldVisitor& field) override;

protected:
    /// Uniform between the two.
    /// What the coins fly to: the counter, where one camera sees it and them.
    virtual SceneObject& CoinTarget() const;

    Ref<CoinsBar> coinsPanel;

private:
    void OnArrived(Ref<Coin> coin);

    Ref<Coin> coinPrefab;
    vec2 spawnDelayMinMax{0, 0.3f};
    vec2 spawnForceMinMaxX{-1.5f, 1.5f};
    vec2 spawnForceMinMaxY{3, 5};
    float coinAppearTime = 0.25f;
    float coinMoveDelay = 0.3f;
    float coinMoveTime = 0.6f;
    std::vector<Ref<Coin>> coins;
};

}
