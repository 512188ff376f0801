#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/kaps/TrayStage.h"
#include "tessary/hexgame/kaps/WorldKap.h"
#include "tessary/hexgame/rules/levels/AllLevelsData.h"

namespace Tessary::HexGame {

class KapInHand : public TrayStage {
protected:
    Tiles::EmptyTileBase& FreeCell() const { return *board.GetAvailableEmptyTiles().front(); }
};

TEST_F(KapInHand, AnswersInTheFrameOfTheTouch) {
    StartLevel(6);
    const SceneObject& kap = tray->SpawnedKaps()[0]->Object();
    const float size = kap.LocalScale().x;
    Press(OnScreen(kap));
    EXPECT_GT(kap.LocalScale().x, size);
    Release();
    RunFor(0.5);
    EXPECT_FLOAT_EQ(kap.LocalScale().x, size);
    EXPECT_FALSE(tray->IsDragging());
    EXPECT_EQ(Shown().size(), 4u);
}

TEST_F(KapInHand, ChoosesTheCellBelowItAndIsPlacedThere) {
    StartLevel(6);
    Tiles::EmptyTileBase& cell = FreeCell();
    Grab(0);
    MoveTo(FingerOver(cell));
    RunFor(0.2);
    Release();
    ASSERT_EQ(placed, Level({0}));
    EXPECT_EQ(placedOn, &cell);
    EXPECT_EQ(placedTargets, board.GetAnimalTargetTiles(cell, level[0]->ColorTypes));
    EXPECT_EQ(draggedCount, 1);
    EXPECT_FALSE(tray->HasAnimalData(*level[0]));
}

TEST_F(KapInHand, FliesOnToItsCellAndMakesRoomForTheAnimal) {
    StartLevel(6);
    Tiles::EmptyTileBase& cell = FreeCell();
    int shakes = 0;
    int landings = 0;
    vec2 start{0};
    vec2 hung{0};
    tray->OnPlaceKap.Add(&root, [&](Kap* kap, Tiles::EmptyTileBase* tile, const auto&) {
        WorldKap& flying = tray->GetWorldKap();
        flying.SetData([&](vec3 place, float z) { return levelUI.ConvertPositionUIToGameplay(place, z); },
                       *kap, tile->Cell(), {&root, [&] { ++landings; }}, {&root, [&](float) { ++shakes; }});
        hung = OnScreen(kap->KapFrameRect());
        start = vec2(sceneCamera.WorldToScreen(flying.Object().Position()));
    });
    Grab(0);
    MoveTo(FingerOver(cell));
    RunFor(0.2);
    Touches::Release(0);
    RunFrames(1);
    const WorldKap& flying = *engine::Scenes::Find<WorldKap>();
    EXPECT_LT(glm::distance(start, hung), 1) << "it goes on from the child's finger";
    const vec3 size = flying.Object().LocalScale();
    EXPECT_GT(size.x, 1.2f * size.y) << "it answers at once, long before it lands";
    RunFor(0.55);
    EXPECT_LT(glm::distance(flying.Object().Position(), board.GetCellWorldPosition(cell.Cell())), 0.001f);
    EXPECT_EQ(shakes, 1);
    EXPECT_TRUE(tray->AnyKapsBeingPlaced());
    RunFor(0.15);
    EXPECT_EQ(landings, 1);
    EXPECT_FALSE(tray->AnyKapsBeingPlaced());
    EXPECT_NE(&tray->GetWorldKap(), &flying) << "it still lies there";
    RunFor(1.5);
    EXPECT_EQ(&tray->GetWorldKap(), &flying);
}

/// Levels that are wider on one side move the board.
TEST_F(KapInHand, PointsAtEveryTileOfEveryLevel) {
    StartLevel(6);
    const auto levels = Asset<Tiles::AllLevelsData>::Load("hexgame/all-levels");
    for (int number = 1; const auto levelData = levels->TryGetLevelData(number); ++number) {
        SCOPED_TRACE(number);
        board.Clear();
        board.TilemapLoader().OnBeforeLoad();
        board.TilemapLoader().Load(*levelData, Tiles::TileColorLogic::GetColors(level), level);
        RunFrames(1);
        for (const auto& tile : board.GetAllTiles())
            EXPECT_EQ(board.TrySelectTile(uiCamera.ScreenToWorld(vec3(OnScreen(*tile), 0))), tile.Get())
                << tile->Object().name;
    }
}

TEST_F(KapInHand, NoticesThatItsCellWasTaken) {
    StartLevel(6);
    Tiles::EmptyTileBase& cell = FreeCell();
    Grab(0);
    MoveTo(FingerOver(cell));
    RunFor(0.2);
    board.SetAsReserved(cell);
    Touches::Release(0);
    RunFor(0.5);
    EXPECT_TRUE(placed.empty());
    EXPECT_EQ(Shown(), Level({0, 1, 2, 3}));
}

TEST_F(KapInHand, GoesOnlyWhereATutorialWantsIt) {
    StartLevel(6);
    const auto cells = board.GetAvailableEmptyTiles();
    ASSERT_GE(cells.size(), 2u);
    const auto drop = [&](const Tiles::TileBase& cell) {
        Grab(0);
        MoveTo(FingerOver(cell));
        RunFor(0.2);
        Release();
        RunFor(0.5);
    };
    tray->SpawnedKaps()[0]->SetHintCell(cells[1]->Cell());
    drop(*cells[0]);
    EXPECT_TRUE(placed.empty());
    drop(*cells[1]);
    EXPECT_EQ(placedOn, cells[1]);
}

TEST_F(KapInHand, StaysOnTheScreen) {
    StartLevel(6);
    for (const vec2 corner : {vec2(0), vec2(1280, 720)}) {
        Grab(0);
        const auto kaps = canvas.Object().FindAllInChildren<Kap>();
        const SceneObject& held = (*std::ranges::find_if(kaps, &Kap::IsDragging))->Object();
        MoveTo(corner);
        RunFor(0.2);
        for (const vec3 point : held.WorldCorners()) {
            const vec2 pixel(uiCamera.WorldToScreen(point));
            EXPECT_TRUE((engine::Rectangle{vec2(-0.5f), vec2(1281, 721)}).Contains(pixel));
        }
        Release();
        RunFor(0.5);
    }
}

}
