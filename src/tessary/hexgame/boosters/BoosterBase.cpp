#include "tessary/hexgame/boosters/BoosterBase.h"

#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"

namespace Tessary::HexGame {

using Tiles::TileBase;
using Tiles::TileList;

namespace {

const engine::Registered<ConnectedTilesBooster> registeredConnected{"ConnectedTilesBooster"};
const engine::Registered<CustomTileSelectionBooster> registeredPattern{"CustomTileSelectionBooster"};
const engine::Registered<RandomTilesBooster> registeredRandom{"RandomTilesBooster"};
const engine::Registered<TileRowBooster> registeredRow{"TileRowBooster"};

constexpr int RANDOM_TILE_COUNT = 5;

}

void BoosterBase::SetReferences(Tiles::TilesController& newTilesController) {
    tilesController = newTilesController;
}

TileBase* BoosterBase::TrySelectTile(vec3 position) {
    TileBase* tile = tilesController->TrySelectTile(position);
    return tile && TrySelectTile(*tile) ? tile : nullptr;
}

// --- an area -----------------------------------------------------------------------------------------------

bool ConnectedTilesBooster::TrySelectTile(TileBase& tile) {
    if (!tile.CanBeTargetedByAny()) return false;
    targetColorType.reset();
    if (tile.Traits().kind == Tiles::TileKind::Color) targetColorType = tile.Traits().color;
    return true;
}

TileList<TileBase> ConnectedTilesBooster::GetTargetTiles(TileBase& selectedTile) {
    if (!targetColorType) return {selectedTile};
    return TilesController().GetConnectedTargetTiles(selectedTile, *targetColorType);
}

TileColors ConnectedTilesBooster::GetColorTypes() const {
    return targetColorType ? TileColors{*targetColorType} : TileColors{};
}

// --- a pattern ---------------------------------------------------------------------------------------------

void CustomTileSelectionBooster::Fields(engine::FieldVisitor& field) {
    BoosterBase::Fields(field);
    field("cells", cells);
    field("offsetRowCells", offsetRowCells);
}

TileList<TileBase> CustomTileSelectionBooster::GetTargetTiles(TileBase& selectedTile) {
    TileList<TileBase> targets;
    const ivec3 centre = selectedTile.Cell();
    for (const vec2 offset : Tiles::HexCellsLogic::IsOffsetRow(centre) ? offsetRowCells : cells)
        if (TileBase* tile = TilesController().TryGetTargetTile(centre + ivec3(offset, 0)))
            targets.emplace_back(tile);
    return targets;
}

// --- others ------------------------------------------------------------------------------------------------

TileList<TileBase> RandomTilesBooster::GetTargetTiles(TileBase& selectedTile) {
    const bool isChosenHit = selectedTile.CanBeTargetedByAny();
    return TilesController().GetRandomTargetTiles(isChosenHit ? &selectedTile : nullptr,
                                                  isChosenHit ? RANDOM_TILE_COUNT - 1 : RANDOM_TILE_COUNT);
}

TileList<TileBase> TileRowBooster::GetTargetTiles(TileBase& selectedTile) {
    return TilesController().GetTargetTilesInARow(selectedTile.Cell());
}

}
