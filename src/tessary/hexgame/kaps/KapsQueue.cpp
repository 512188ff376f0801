// Which animals the tray offers, and which wait in the queue.
#include <algorithm>

#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/KapRules.h"
#include "tessary/hexgame/kaps/KapsController.h"

using engine::Ease;

namespace Tessary::HexGame {

namespace {

/// In which a kap shrinks away that is of no use any more.
constexpr float REMOVE_TIME = 0.15f;
/// In which the first kap of a new filling grows, and how much longer each further one takes.
constexpr float REFILL_TIME = 0.3f;
constexpr float REFILL_STEP = 0.15f;

Tiles::TileModelList ModelsOf(const Tiles::TileList<Tiles::TileBase>& tiles) {
    Tiles::TileModelList models;
    for (const auto& tile : tiles) models.push_back(tile.Get());
    return models;
}

}

// --- in and out ----------------------------------------------------------------------------------------

void KapsController::SpawnKaps(float time, float step) {
    for (const auto& slot : kapsPositions) {
        if (availableAnimalData.empty()) break;
        SpawnNewKap(End::Bottom, *slot, time);
        time += step;
    }
}

Kap& KapsController::GetOrSpawnFromPool() {
    Kap& kap = kapsPool.Take(*kapPrefab, kapParent.Get());
    kap.SetReferences(*uiCamera, *scrollWindow, *tilesController);
    const auto place = [this](Kap* placed, Tiles::EmptyTileBase* tile,
                              Tiles::TileList<Tiles::TileBase> targets) {
        OnPlaceKap(placed, tile, targets);
    };
    kap.SetEventCallbacks({this, &KapsController::OnBeginKapDrag}, {this, &KapsController::OnEndKapDrag},
                          {this, &KapsController::OnSwitchToScroll}, {this, place});
    return kap;
}

void KapsController::OnKapRemoved(Kap& kap) {
    kap.Object().SetActive(false);
}

Kap& KapsController::SpawnNewKap(End from, SceneObject& place, float time) {
    Kap& kap = GetOrSpawnFromPool();
    kap.Init(*this, TakeFromQueue(from), place, time, Ease::InSine);
    kap.EnableDrag(isInteractable && !draggedKap);
    spawnedKaps.emplace(from == End::Top ? spawnedKaps.begin() : spawnedKaps.end(), kap);
    FixSpawnedKapsOrder();
    return kap;
}

Asset<Collection::AnimalData> KapsController::TakeFromQueue(End end) {
    const auto next = end == End::Bottom ? availableAnimalData.begin() : availableAnimalData.end() - 1;
    const Asset<Collection::AnimalData> animal = *next;
    availableAnimalData.erase(next);
    return animal;
}

void KapsController::SendToQueue(End end, float time) {
    const auto leaving = end == End::Top ? spawnedKaps.begin() : spawnedKaps.end() - 1;
    Kap& kap = **leaving;
    spawnedKaps.erase(leaving);
    availableAnimalData.insert(end == End::Top ? availableAnimalData.end() : availableAnimalData.begin(),
                               kap.Animal());
    Leave(kap, SpawnPos(end), time);
}

void KapsController::Leave(Kap& kap, SceneObject& place, float time) {
    kap.CancelDragDelay();
    kap.Hide(time, Ease::InSine);
    kap.ScrollTo(place, time, {&kap, [this, &kap] { OnKapRemoved(kap); }});
}

void KapsController::FixSpawnedKapsOrder() {
    for (const auto& kap : spawnedKaps) kap->Object().SetLastSibling();
}

void KapsController::MoveKapsToSlots(float time) {
    for (std::size_t i = 0; i < std::min(spawnedKaps.size(), kapsPositions.size()); ++i)
        if (spawnedKaps[i]->Target() != kapsPositions[i].Get())
            spawnedKaps[i]->ScrollTo(*kapsPositions[i], time, {}, Ease::InSine, true);
}

void KapsController::TryFillKapPosition(Kap& kap) {
    std::erase(spawnedKaps, &kap);
    if (!availableAnimalData.empty() && spawnedKaps.size() < kapsPositions.size())
        SpawnNewKap(End::Bottom, *bottomSpawnPos, scrollTime);
    MoveKapsToSlots(scrollTime);
    if (availableAnimalData.empty()) HideArrows(ARROWS_TIME);
}

void KapsController::TryFindKapPosition(Kap& kap) {
    const auto successor =
        std::ranges::find_if(spawnedKaps, [&](const auto& other) { return other->Target() == kap.Target(); });
    spawnedKaps.emplace(successor, kap);
    if (spawnedKaps.size() > kapsPositions.size()) {
        SendToQueue(End::Bottom, scrollTime);
        ShowArrows(ARROWS_TIME, 0);
    }
    MoveKapsToSlots(scrollTime);
    FixSpawnedKapsOrder();
}

// --- which animals are offered -------------------------------------------------------------------------

void KapsController::RemoveUnnecessaryKaps(const Tiles::TileList<Tiles::TileBase>& tiles) {
    const Tiles::TileModelList models = ModelsOf(tiles);
    std::erase_if(availableAnimalData,
                  [&](const auto& animal) { return !KapRules::IsNecessary(*animal, models); });
    const auto kaps = spawnedKaps;
    for (const auto& kap : kaps) {
        if (KapRules::IsNecessary(kap->AnimalData(), models)) continue;
        TryFillKapPosition(*kap);
        Leave(*kap, *kap->Target(), REMOVE_TIME);
    }
    if (availableAnimalData.empty()) HideArrows(ARROWS_TIME);
}

void KapsController::RespawnKaps(const Tiles::TileList<Tiles::TileBase>& tiles,
                                 std::optional<Collection::AnimalDataList> animals) {
    if (animals) animalDataList = std::move(*animals);
    for (const auto& kap : std::exchange(spawnedKaps, {})) OnKapRemoved(*kap);
    availableAnimalData = KapRules::GetOffer(animalDataList, ModelsOf(tiles));
    if (draggedKap) std::erase(availableAnimalData, draggedKap->Animal());
    SpawnKaps(REFILL_TIME, REFILL_STEP);
    if (!availableAnimalData.empty()) ShowArrows(ARROWS_TIME, 0);
}

bool KapsController::HasKaps() const {
    return !spawnedKaps.empty() || !availableAnimalData.empty() || draggedKap;
}

bool KapsController::HasUsefulKaps() const {
    const Tiles::TileModels tiles = tilesController->Model().Tiles();
    const auto canHit = [&](const Collection::AnimalData& animal) { return KapRules::CanHit(animal, tiles); };
    return std::ranges::any_of(spawnedKaps, [&](const auto& kap) { return canHit(kap->AnimalData()); }) ||
           std::ranges::any_of(availableAnimalData, [&](const auto& animal) { return canHit(*animal); }) ||
           (draggedKap && canHit(draggedKap->AnimalData()));
}

bool KapsController::CanRespawnHelp() const {
    const Tiles::TileModels tiles = tilesController->Model().Tiles();
    return std::ranges::any_of(KapRules::GetOffer(animalDataList, tiles),
                               [&](const auto& animal) { return KapRules::CanHit(*animal, tiles); });
}

bool KapsController::HasAnimalData(const Collection::AnimalData& animal) const {
    return std::ranges::any_of(spawnedKaps, [&](const auto& kap) { return &kap->AnimalData() == &animal; }) ||
           std::ranges::any_of(availableAnimalData, [&](const auto& each) { return each.Get() == &animal; });
}

}
