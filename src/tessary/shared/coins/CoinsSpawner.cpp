#include "tessary/shared/coins/CoinsSpawner.h"

#include "engine/time/Random.h"
#include "tessary/shared/coins/Coin.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<CoinsSpawner> registered{"CoinsSpawner"};

constexpr float COIN_PANEL_HIDE_TIME = 0.4f;
constexpr float COIN_PANEL_HIDE_DELAY = 0.2f;

}

void CoinsSpawner::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("coinPrefab", coinPrefab);
    field("spawnDelayMinMax", spawnDelayMinMax);
    field("spawnForceMinMaxX", spawnForceMinMaxX);
    field("spawnForceMinMaxY", spawnForceMinMaxY);
    field("coinAppearTime", coinAppearTime);
    field("coinMoveDelay", coinMoveDelay);
    field("coinMoveTime", coinMoveTime);
}

void CoinsSpawner::SetReferences(Ref<CoinsBar> newPanel) {
    coinsPanel = newPanel;
}

SceneObject& CoinsSpawner::CoinTarget() const {
    return coinsPanel->Object();
}

void CoinsSpawner::SpawnCoins(int count, vec3 pos, float forceMultiplier,
                              std::optional<int> startSortingOrder, std::optional<int> endSortingOrder) {
    CoinsController::Instance->AddCoins(count, false);
    if (!coinsPanel) return;
    coinsPanel->TryShow(coinMoveTime, coinAppearTime + coinMoveDelay);
    for (int i = 0; i < count; ++i) {
        const float delay = engine::Random::Float(spawnDelayMinMax);
        const float x = engine::Random::Float(spawnForceMinMaxX);
        const vec2 force = vec2(x, engine::Random::Float(spawnForceMinMaxY)) * forceMultiplier;
        Coin& coin = engine::Instantiate(*coinPrefab, &Object(), {.position = pos});
        if (startSortingOrder) coin.SetSortingOrder(*startSortingOrder);
        coin.AppearAndMoveTo({.appearDelay = delay,
                              .appearTime = coinAppearTime,
                              .force = force,
                              .moveDelay = coinMoveDelay,
                              .moveTime = coinMoveTime,
                              .target = CoinTarget(),
                              .targetSortingOrder = endSortingOrder,
                              .onMoved = {this, &CoinsSpawner::OnArrived, Ref<Coin>(coin)}});
        coins.emplace_back(coin);
    }
}

void CoinsSpawner::OnArrived(Ref<Coin> coin) {
    std::erase(coins, coin);
    coin->Object().Destroy();
    // Who bought something meanwhile sees all that is left already.
    if (coinsPanel->Count() < CoinsController::Instance->CurrentCount())
        coinsPanel->SetCount(coinsPanel->Count() + 1, false);
    if (coins.empty()) coinsPanel->TryHide(COIN_PANEL_HIDE_TIME, COIN_PANEL_HIDE_DELAY);
}

}
