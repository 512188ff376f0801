#include "tessary/hexgame/combo/HexGameCoinsSpawner.h"

#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/shared/coins/CoinsBar.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<HexGameCoinsSpawner> registered{"HexGameCoinsSpawner"};
}

void HexGameCoinsSpawner::OnWake() {
    target = SceneObject::Create("Target", &Object());
}

void HexGameCoinsSpawner::OnUpdate() {
    if (!coinsPanel) return;
    const auto* canvas = coinsPanel->Object().FindInAncestors<engine::Canvas>();
    const engine::Camera* boardCamera = engine::Camera::Main();
    if (!canvas || !boardCamera) return;
    const vec3 counter = coinsPanel->GetCoinTargetPosition();
    const float depth = Object().Position().z - boardCamera->Object().Position().z;
    const vec3 seen = boardCamera->ScreenToWorld(vec3(canvas->WorldToScreen(counter), depth));
    // Coins keep their distance to the camera when they fly to something nearer.
    target->SetPosition({vec2(seen), counter.z});
}

void HexGameCoinsSpawner::SpawnCoins(const CoinsSpawnSettings& settings) {
    SpawnCoins(settings.count, settings.pos, settings.forceMultiplier,
               SortingOrderHelper::GetOrder(settings.cell, CellSortingOrderType::Coin),
               SortingOrderHelper::GetUIOrder());
}

}
