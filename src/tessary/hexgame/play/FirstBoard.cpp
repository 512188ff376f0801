#include "tessary/hexgame/play/FirstBoard.h"

#include "engine/drawing/Camera.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/frame/progress/HexGameData.h"
#include "tessary/hexgame/board/levels/AllLevelsData.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/board/TilesController.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<FirstBoard> registered{"FirstBoard"};

/// Until the loading screen has cleared the view.
constexpr float COVER_TIME = 1;
}

void FirstBoard::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("tilesController", tilesController);
    field("uiCamera", uiCamera);
    field("sceneCamera", sceneCamera);
    field("levels", levels);
    field("tileData", tileData);
}

void FirstBoard::OnStart() {
    const Collection::AnimalDataList animals = Collection::AnimalManager::Instance->GetAllUnlockedAnimals();
    const Tiles::TileColors colors = Tiles::TileColorLogic::GetColors(animals);

    Tiles::TilesController& board = *tilesController;
    board.SetReferences(*uiCamera, *sceneCamera);
    board.SetTileData(tileData);
    board.SetSelectedColorTypes(colors);
    Tiles::TilemapLoader& loader = board.TilemapLoader();
    const std::vector<engine::ivec3> cells = loader.OnBeforeLoad();
    const int level = Shared::HexGameData::GetCurrentLevelNumber();
    if (const auto levelData = levels->TryGetLevelData(level)) {
        loader.Load(*levelData, colors, animals);
    } else if (const auto layout = levels->TryGetGridLayoutData(level)) {
        loader.Load(*layout, colors, animals);
    } else {
        loader.LoadRandom(cells, colors, animals);
    }
    board.UpdateEmptyTilesAnimalPlacement(false);
    board.HideAllTiles();
    loader.ShowAllTiles(COVER_TIME, Tiles::TilemapLoader::MIN_TIME, Tiles::TilemapLoader::MAX_TIME);
}

}
