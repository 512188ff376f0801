#include "tessary/hexgame/play/FirstBoard.h"

#include "engine/drawing/Camera.h"
#include "tessary/collection/AnimalDataHelper.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/frame/progress/HexGameData.h"
#include "tessary/hexgame/board/levels/AllLevelsData.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/play/Disc.h"

using Tessary::Collection::AnimalDataHelper;
using Tessary::Collection::DollhouseRoomTypeHelper;

namespace Tessary::HexGame {

namespace {

const engine::Registered<FirstBoard> registered{"FirstBoard"};

/// Until the loading screen has cleared the view.
constexpr float COVER_TIME = 1;
constexpr int PREFERRED_COLOR_COUNT = 4;
constexpr int MAX_ANIMAL_COUNT = 14;

}

void FirstBoard::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("tilesController", tilesController);
    field("uiCamera", uiCamera);
    field("sceneCamera", sceneCamera);
    field("levels", levels);
    field("tileData", tileData);
    field("roomType", roomType);
    field("discs", discs);
}

void FirstBoard::OnStart() {
    const int level = Shared::HexGameData::GetCurrentLevelNumber();
    const auto levelData = levels->TryGetLevelData(level);
    const auto colorCount = levelData ? levelData->TryGetColorsCount(PREFERRED_COLOR_COUNT) : std::nullopt;
    auto selection = AnimalDataHelper::SelectAnimalData(false, colorCount.value_or(PREFERRED_COLOR_COUNT),
                                                        MAX_ANIMAL_COUNT);
    waitingAnimals = std::move(selection.animals);

    Tiles::TilesController& board = *tilesController;
    board.SetReferences(*uiCamera, *sceneCamera);
    board.SetTileData(tileData);
    board.SetSelectedColorTypes(selection.colorTypes);
    Tiles::TilemapLoader& loader = board.TilemapLoader();
    const std::vector<engine::ivec3> cells = loader.OnBeforeLoad();
    if (levelData) {
        loader.Load(*levelData, selection.colorTypes, waitingAnimals);
    } else if (const auto layout = levels->TryGetGridLayoutData(level)) {
        loader.Load(*layout, selection.colorTypes, waitingAnimals);
    } else {
        loader.LoadRandom(cells, selection.colorTypes, waitingAnimals);
    }
    board.UpdateEmptyTilesAnimalPlacement(false);
    board.HideAllTiles();
    loader.ShowAllTiles(COVER_TIME, Tiles::TilemapLoader::MIN_TIME, Tiles::TilemapLoader::MAX_TIME);

    DollhouseRoomTypeHelper::SetRoomType(roomType);
    AnimalDataHelper::OrderAnimalData(board, waitingAnimals);
    for (const auto& disc : discs) {
        disc->OnUsed.Add(this, &FirstBoard::DealNextKap);
        DealNextKap(*disc);
    }
}

void FirstBoard::OnDestroy() {
    DollhouseRoomTypeHelper::ClearRoomType();
}

void FirstBoard::DealNextKap(Disc& disc) {
    if (disc.Animal()) waitingAnimals.push_back(disc.Animal());
    disc.Object().SetActive(!waitingAnimals.empty());
    if (waitingAnimals.empty()) return;
    disc.Show(*tilesController, waitingAnimals.front());
    waitingAnimals.erase(waitingAnimals.begin());
}

}
