#include "tessary/hexgame/goals/RequirementsControllerBase.h"

#include <algorithm>
#include <utility>

#include "engine/drawing/Sprite.h"
#include "engine/log/Log.h"
#include "engine/text/Placeholders.h"
#include "tessary/collection/kaps/KapIcons.h"
#include "tessary/collection/kaps/KapVisualsController.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/hexgame/goals/RequirementPuzzle.h"
#include "tessary/shared/animation/AnimationsHelper.h"

namespace Tessary::HexGame {

namespace {

/// Icons are drawn for kaps.
constexpr float COLOR_ICON_SCALE = 0.7f;

template <class Requirements>
bool AreCollected(const Requirements& requirements) {
    return std::ranges::all_of(requirements, [](const auto& entry) { return entry.second->IsCollected(); });
}

}

void RequirementsControllerBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("itemPrefab", itemPrefab);
    field("puzzlePrefab", puzzlePrefab);
}

void RequirementsControllerBase::SetReferences(
    Asset<Collection::DollhouseRoomKapIconDataList> newKapIconDataList, Asset<Tiles::TileData> newTileData) {
    kapIconDataList = std::move(newKapIconDataList);
    tileData = std::move(newTileData);
}

// --- new goals ---------------------------------------------------------------------------------------------

void RequirementsControllerBase::Init(const Tiles::ColorCount& colorCount, const EnemyCount& enemyCount,
                                      Action newOnAllCollected) {
    Begin(RequirementsType::Default, std::move(newOnAllCollected));
    InstantiateRequirementItems({colorCount.begin(), colorCount.end()}, colorRequirements);
    InstantiateRequirementItems(enemyCount, enemyRequirements);
}

void RequirementsControllerBase::Init(int puzzlePiecesCount, Action newOnAllCollected) {
    Begin(RequirementsType::Puzzle, std::move(newOnAllCollected));
    puzzleRequirement = engine::Instantiate(*puzzlePrefab, &Object());
    puzzleRequirement->Init(puzzlePiecesCount, {this, &RequirementsControllerBase::OnAllCollected});
}

void RequirementsControllerBase::Init(RequirementsType customRequirementsType,
                                      const CustomTileCount& customTilesCount, Action newOnAllCollected) {
    Begin(customRequirementsType, std::move(newOnAllCollected));
    InstantiateRequirementItems(customTilesCount, customRequirements);
}

void RequirementsControllerBase::Begin(RequirementsType newType, Action newOnAllCollected) {
    requirementsType = newType;
    onAllCollected = std::move(newOnAllCollected);
    ClearItems();
}

void RequirementsControllerBase::ClearItems() {
    for (const auto& item : items) {
        item->Object().SetActive(false);
        item->Object().Destroy();
    }
    items.clear();
    colorRequirements.clear();
    enemyRequirements.clear();
    customRequirements.clear();
    if (!puzzleRequirement) return;
    puzzleRequirement->Object().SetActive(false);
    puzzleRequirement->Object().Destroy();
    puzzleRequirement = nullptr;
}

template <class Key>
void RequirementsControllerBase::InstantiateRequirementItems(const std::map<Key, int>& counts,
                                                             Requirements<Key>& requirements) {
    for (const auto& [key, count] : counts) {
        const RequirementItem::Icon icon = TryGetIcon(key);
        if (count < 1 || !icon.sprite) continue;

        RequirementItem& item = engine::Instantiate(*itemPrefab, &Object());
        item.Object().name = engine::FillIn("{0}_{1}", {"RequirementItem", std::string(engine::NameOf(key))});
        item.Init(count, {this, &RequirementsControllerBase::OnItemCollected}, icon);
        requirements.emplace(key, item);
        items.emplace_back(item);
    }
}

RequirementItem::Icon RequirementsControllerBase::TryGetIcon(TileColorType colorType) const {
    return {kapIconDataList->TryGetIcon(colorType), COLOR_ICON_SCALE,
            Collection::KapVisualsController::Instance->GetColor(colorType)};
}

RequirementItem::Icon RequirementsControllerBase::TryGetIcon(Tiles::CustomCellTileType tileType) const {
    const Tiles::TileBase* tile = tileData->GetCustomTilePrefab(tileType);
    if (!tile) return {};
    return {tile->GetIcon(), tile->IconScaleMultiplier()};
}

// --- collecting --------------------------------------------------------------------------------------------

void RequirementsControllerBase::IncrementColorRequirement(TileColorType colorType, int count) {
    if (requirementsType != RequirementsType::Default) return;
    if (const auto found = colorRequirements.find(colorType); found != colorRequirements.end())
        return found->second->IncreaseTargetCount(count);
    engine::Log::Error(
        engine::FillIn("{0} requirement doesn't exist!", {std::string(engine::NameOf(colorType))}));
}

RequirementItem* RequirementsControllerBase::TryCollect(TileColorType colorType, int count, bool updateText) {
    return TryCollectFrom(colorRequirements, colorType, count, updateText);
}

RequirementItem* RequirementsControllerBase::TryCollect(Tiles::CustomCellTileType tileType, int count,
                                                        bool updateText) {
    return TryCollectFrom(customRequirements, tileType, count, updateText);
}

RequirementItem* RequirementsControllerBase::TryCollect(Tiles::TileEnemyType enemyType, int count,
                                                        bool updateText) {
    return TryCollectFrom(enemyRequirements, enemyType, count, updateText);
}

template <class Key>
RequirementItem* RequirementsControllerBase::TryCollectFrom(const Requirements<Key>& requirements, Key key,
                                                            int count, bool updateText) {
    const auto found = requirements.find(key);
    if (found == requirements.end() || !found->second->TryIncrementCount(count, updateText)) return nullptr;
    return found->second.Get();
}

RequirementPuzzleItem* RequirementsControllerBase::TryCollectPuzzlePiece(bool update) {
    return puzzleRequirement ? puzzleRequirement->TryCollectPiece(update) : nullptr;
}

bool RequirementsControllerBase::IsCollected(TileColorType colorType) const {
    const auto found = colorRequirements.find(colorType);
    return found != colorRequirements.end() && found->second->IsCollected();
}

bool RequirementsControllerBase::IsAllRequirementsCollected() const {
    return AreCollected(colorRequirements) && AreCollected(enemyRequirements) &&
           AreCollected(customRequirements) && (!puzzleRequirement || puzzleRequirement->IsCollected());
}

void RequirementsControllerBase::OnItemCollected() {
    if (IsAllRequirementsCollected()) OnAllCollected();
}

void RequirementsControllerBase::OnAllCollected() {
    const Action callback = std::exchange(onAllCollected, {});
    callback();
}

// --- looks -------------------------------------------------------------------------------------------------

Asset<engine::Sprite> RequirementsControllerBase::GetPuzzleSprite() const {
    return puzzleRequirement ? puzzleRequirement->PuzzleSprite().GetPuzzleSprite() : nullptr;
}

void RequirementsControllerBase::Scale(vec3 targetScale, float time, float delay,
                                       const engine::Easing& ease) {
    Shared::AnimationsHelper::Scale(Object(), scaleTweenId, targetScale, time,
                                    {.delay = delay, .easing = ease});
}

}
