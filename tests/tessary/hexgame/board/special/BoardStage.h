#pragma once
#include <map>

#include "engine/drawing/Camera.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/rules/levels/LevelData.h"

namespace Tessary::HexGame::Tiles {

/// The game's own board, with the tiles of the first room.
class BoardStage : public engine::Stage {
protected:
    BoardStage() {
        Quillory::SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        auto& camera = root.Add<engine::Camera>();
        board =
            engine::Instantiate(engine::Templates::Load("hexgame/board")).FindInChildren<TilesController>();
        board->SetReferences(camera, camera);
        board->SetTileData(Asset<TileData>::Load("hexgame/tiles/color-room"));
        board->SetSelectedColorTypes({TileColorType::Blue});
        board->TilemapLoader().OnBeforeLoad();
    }

    void Load(const LevelData& level) { board->TilemapLoader().Load(level, {TileColorType::Blue}, {}); }

    OccupiedColorTile& LayBlue(int x, int y) {
        return board->CreateColorTile(TileColorType::Blue, {x, y, 0});
    }
    template <class T>
    T& At(int x, int y) const {
        return *board->TrySelectTileAtCell<T>({x, y, 0});
    }
    template <class T>
    T& Only() const {
        return *board->GetAllTiles<T>().front();
    }
    void Hit(TileBase& tile) {
        tile.Target(true);
        board->DamageTile(tile);
    }

    /// What must hold whenever nothing is going on.
    void ExpectOrder() const {
        std::map<std::pair<int, int>, int> tilesOnCells;
        for (const auto& tile : board->GetAllTiles()) {
            EXPECT_EQ(++tilesOnCells[std::pair(tile->Cell().x, tile->Cell().y)], 1)
                << "on " << tile->Cell().x << " " << tile->Cell().y;
            EXPECT_FALSE(tile->IsTargeted()) << tile->Object().name;
            EXPECT_FALSE(tile->IsBeingDamaged()) << tile->Object().name;
            EXPECT_FALSE(tile->IsEnemyTargetShown()) << tile->Object().name;
        }
        EXPECT_FALSE(board->Model().IsAwaitingTiles());
        EXPECT_EQ(tilesOnCells.size(), cellCount);
    }

    Ref<TilesController> board;
    std::size_t cellCount = 0;
};

}
