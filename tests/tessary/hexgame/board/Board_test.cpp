#include <set>
#include <thread>

#include "engine/animation/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/Stage.h"
#include "engine/time/Random.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/touch/HexGameTouchController.h"

namespace Tessary::HexGame::Tiles {

using engine::Random;
using engine::Scenes;
using engine::Touches;

/// The board of the real level scene.
class Boards : public engine::Stage {
protected:
    Boards() {
        Quillory::SavedData::Init(false);
        SceneObject& touches = SceneObject::Create("Touches");
        touches.SetPersistent();
        touches.Add<Quillory::TouchControls>();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        const auto load = Scenes::Load("HexGame");
        while (!load->IsDone()) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        RunFor(2);
        board = Scenes::Find<TilesController>();
    }

    void LoadRandom() {
        board->Clear();
        const auto animals = Collection::AnimalManager::Instance->GetAllUnlockedAnimals();
        const TileColors colors = TileColorLogic::GetColors(animals);
        board->SetSelectedColorTypes(colors);
        board->TilemapLoader().LoadRandom(board->TilemapLoader().OnBeforeLoad(), colors, animals);
        board->UpdateEmptyTilesAnimalPlacement(false);
        RunFrames(1);
    }

    bool IsResting() const {
        return std::ranges::none_of(board->GetAllTiles(), [&](const auto& tile) {
            return tile->IsTargeted() || tile->IsReserved() || tile->IsBeingDamaged() ||
                   board->Model().GetCellMate(*tile);
        });
    }

    Ref<TilesController> board;
};

TEST_F(Boards, AFingerReachesEveryCellAtEveryShapeOfTheScreen) {
    LoadRandom();
    ASSERT_EQ(board->GetAllTiles().size(), 19u);
    const auto& canvasCamera = Scenes::FindObject("ScreenCamera")->Get<engine::Camera>();
    const auto pointAt = [&](vec2 finger) {
        return board->TrySelectTile(canvasCamera.ScreenToWorld(vec3(finger, 10)));
    };
    for (const engine::ivec2 size : {engine::ivec2(1024, 768), {1280, 720}, {2520, 1080}}) {
        engine::Window::Resize(size);
        RunFrames(2);
        for (const auto& tile : board->GetAllTiles()) {
            const vec2 finger(
                engine::Camera::Main()->WorldToScreen(board->GetCellWorldPosition(tile->Cell())));
            EXPECT_TRUE(engine::Screen::SafeArea().Contains(finger));
            EXPECT_EQ(pointAt(finger), tile.Get()) << tile->Object().name << " at " << size.x;
        }
        EXPECT_EQ(pointAt({5, 5}), nullptr);
    }
}

TEST_F(Boards, ATileLaughsWhereItIsTapped) {
    LoadRandom();
    HexGameTouchController router(Scenes::FindObject("ScreenCamera")->Get<engine::Camera>(), nullptr);
    int laughs = 0;
    for (const auto& tile : board->GetAllTiles<OccupiedColorTile>()) {
        const auto& blob = tile->TileObject().Object().Get<engine::Animator>();
        const vec2 finger(engine::Camera::Main()->WorldToScreen(blob.Object().Position()));
        Quillory::TouchInput touch({.position = finger});
        router.TouchBegin(touch);
        const bool isLaughing = blob.CurrentState() == "Laugh";
        EXPECT_EQ(isLaughing, !tile->HasBlock()) << tile->Object().name;
        laughs += isLaughing;
    }
    EXPECT_GT(laughs, 3);
}

TEST_F(Boards, ADestroyedTileLeavesOneFreeCellAndIsToldOnce) {
    LoadRandom();
    int destroyed = 0;
    board->OnColorTileDestroyed.Add(&root, [&](OccupiedColorTile*) { ++destroyed; });
    for (const auto& tile : board->GetAllTiles<OccupiedColorTile>()) {
        const ivec3 cell = tile->Cell();
        const int hits = tile->HasBlock() ? 2 : 1;
        for (int i = 1; i <= hits; ++i) {
            const int before = destroyed;
            tile->Target(true);
            board->DamageTile(*tile);
            EXPECT_EQ(destroyed - before, i == hits ? 1 : 0);
        }
        ASSERT_TRUE(board->TrySelectTileAtCell<EmptyTileBase>(cell));
        EXPECT_EQ(board->Model().GetCellMate(*board->TrySelectTileAtCell(cell)), nullptr);
    }
    EXPECT_EQ(board->GetLoadedTilesColorCountDictionary().Size(), 0u);
}

TEST_F(Boards, ATileWhoseSuccessorWasDestroyedStays) {
    board->Clear();
    const Ref<EmptyTileBase> free = board->CreateEmptyTile({0, 0, 0});
    const EmptyTileBase& neighbour = board->CreateEmptyTile({1, 0, 0});
    board->SetAsReserved(*free);
    OccupiedColorTile& successor = board->CreateRandomColorTile({0, 0, 0});
    EXPECT_TRUE(neighbour.IsAnimalPlacementEnabled());
    successor.Target(true);
    board->DamageTile(successor);
    EXPECT_FALSE(neighbour.IsAnimalPlacementEnabled()) << "nothing is left to hit";
    board->DestroyTile(*free, 0, 0);
    RunFor(1);
    ASSERT_TRUE(free);
    EXPECT_EQ(board->TrySelectTileAtCell({0, 0, 0}), free.Get());
    EXPECT_TRUE(IsResting());
}

TEST_F(Boards, UsedCellsLieInTheMiddle) {
    const TilemapLoader& loader = board->TilemapLoader();
    const vec3 middle =
        loader.GetFixedTilemapPosition({{-1, 0, 0}, {0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, -1, 0}});
    const vec3 right = loader.GetFixedTilemapPosition({{0, 0, 0}, {1, 0, 0}, {2, 0, 0}});
    const vec3 high = loader.GetFixedTilemapPosition({{0, 1, 0}, {0, 2, 0}});
    const vec3 row = board->GetCellWorldPosition({0, 2, 0}) - board->GetCellWorldPosition({0, 0, 0});
    const vec3 cell = board->GetCellWorldPosition({1, 0, 0}) - board->GetCellWorldPosition({0, 0, 0});
    EXPECT_TRUE(engine::AreSame(right - middle, -cell));
    EXPECT_TRUE(engine::AreSame(high - middle, row * -0.5f));
}

TEST_F(Boards, ManyNewTilesTellWhenTheLastOneIsThere) {
    LoadRandom();
    std::vector<ivec3> cells;
    for (const auto& tile : board->GetAvailableEmptyTiles()) {
        cells.push_back(tile->Cell());
        board->SetAsReserved(*tile);
    }
    int appeared = 0;
    int finished = 0;
    board->CreateRandomColorTiles(cells, {.type = TileAnimType::ScaleIn,
                                          .timeMin = 0.2f,
                                          .timeMax = 0.4f,
                                          .onTileAppeared = {&root, [&](ivec3) { ++appeared; }},
                                          .onAllTilesAppeared = {&root, [&] { ++finished; }}});
    RunFor(0.1f);
    EXPECT_EQ(finished, 0);
    RunFor(0.5f);
    EXPECT_EQ(appeared, static_cast<int>(cells.size()));
    EXPECT_EQ(finished, 1);
}

/// The rules are tried out in `RandomPlay`; here all tiles take the time that their pictures need.
TEST_F(Boards, EveryBoardComesToRest) {
    for (int seed = 0; seed < 5; ++seed) {
        Random::Seed(seed);
        LoadRandom();
        const std::size_t cellCount = board->GetAllTiles().size();
        for (int move = 0; move < 12; ++move) {
            const auto targets = board->GetRandomTargetTiles(nullptr, 4);
            for (const auto& target : targets) target->Target(true);
            RunFor(Random::Float(0, 0.5f));
            board->DamageTiles(targets);
            if (move % 4 == 3) {
                bool isOver = false;
                board->TryShowEnemyAttackSequence({&root, [&] { isOver = true; }});
                for (int frame = 0; frame < 1200 && !isOver; ++frame) RunFrames(1);
                EXPECT_TRUE(isOver);
            }
        }
        for (int frame = 0; frame < 1200 && !IsResting(); ++frame) RunFrames(1);
        EXPECT_TRUE(IsResting());
        EXPECT_EQ(board->GetAllTiles().size(), cellCount);
    }
}

}
