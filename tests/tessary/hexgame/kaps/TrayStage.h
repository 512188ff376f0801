#pragma once
#include <set>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/Stage.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/KapsController.h"
#include "tessary/hexgame/touch/HexGameTouchController.h"
#include "tessary/hexgame/ui/HexGameUIController.h"

namespace Tessary::HexGame {

/// A board and a tray with a finger, without a level around them.
class TrayStage : public engine::Stage {
protected:
    using Touches = engine::Touches;
    using Animals = Collection::AnimalDataList;

    TrayStage() {
        sceneCamera.Object().SetPosition({0, 0, -16.24f});
        sceneCamera.isOrthographic = false;
        sceneCamera.fieldOfView = 25;
        board.SetReferences(uiCamera, sceneCamera);
        levelUI.SetReferences(board, sceneCamera);
        router = std::make_unique<HexGameTouchController>(uiCamera, &canvas);
        Quillory::TouchControls::Instance->SetTouchController(*router);
        tray->SetEventCallbacks({}, {}, {&root, [this](int count) { draggedCount = count; }});
        tray->OnPlaceKap.Add(&root, [this](Kap* kap, Tiles::EmptyTileBase* tile,
                                           const Tiles::TileList<Tiles::TileBase>& targets) {
            placed.push_back(kap->Animal());
            placedOn = tile;
            placedTargets = targets;
        });
    }

    /// The first animals of the collection, on a board that has tiles for all of them.
    void StartLevel(std::size_t animalCount) {
        level = Collection::AnimalManager::Instance->GetAllAnimalsData();
        ASSERT_GE(level.size(), animalCount);
        level.resize(animalCount);
        const auto colors = Tiles::TileColorLogic::GetColors(level);
        board.Clear();
        board.SetTileData(engine::Asset<Tiles::TileData>::Load("hexgame/tiles/color-room"));
        board.SetSelectedColorTypes(colors);
        board.TilemapLoader().LoadRandom(board.TilemapLoader().OnBeforeLoad(), colors, level);
        board.UpdateEmptyTilesAnimalPlacement(false);
        tray->Init(*router, level);
        tray->Show(0, 0);
        RunFor(1);
    }

    // --- the finger ------------------------------------------------------------------------------
    vec2 OnScreen(const SceneObject& object) const { return vec2(uiCamera.WorldToScreen(object.Position())); }
    vec2 OnScreen(const Tiles::TileBase& tile) const {
        return vec2(sceneCamera.WorldToScreen(board.GetCellWorldPosition(tile.Cell())));
    }
    static void Press(vec2 point, int finger = 0) {
        Touches::Press(finger, point);
        RunFrames(1);
    }
    static void MoveTo(vec2 point, int finger = 0) {
        Touches::Move(finger, point);
        RunFrames(1);
    }
    static void Release(int finger = 0) {
        Touches::Release(finger);
        RunFrames(2);
    }
    /// Until it is in the hand.
    void Grab(std::size_t slot, int finger = 0) {
        Press(OnScreen(tray->SpawnedKaps()[slot]->Object()), finger);
        RunFrames(4);
    }
    /// The drag point, which lies under the finger, is below the middle of the kap.
    vec2 FingerOver(const Tiles::TileBase& tile) const { return OnScreen(tile) - vec2(0, 45); }

    Animals Shown() const {
        Animals animals;
        for (const auto& kap : tray->SpawnedKaps()) animals.push_back(kap->Animal());
        return animals;
    }
    Animals Level(std::initializer_list<std::size_t> indices) const {
        Animals animals;
        for (const std::size_t index : indices) animals.push_back(level[index]);
        return animals;
    }

    static SceneObject& StartGame() {
        engine::Window::Resize({1280, 720});
        Quillory::SavedData::Init(false);
        SceneObject::Create("Touches").Add<Quillory::TouchControls>();
        SceneObject& game = engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
        return game;
    }

    SceneObject& game = StartGame();
    engine::Camera& sceneCamera = SceneObject::Create("SceneCamera").Add<engine::Camera>();
    Tiles::TilesController& board = *engine::Instantiate(engine::Templates::Load("hexgame/board"))
                                         .FindInChildren<Tiles::TilesController>();
    HexGameUIController& levelUI =
        engine::Instantiate(engine::Templates::Load("hexgame/ui/level-canvas")).Get<HexGameUIController>();
    engine::Camera& uiCamera = levelUI.UICamera();
    engine::Canvas& canvas = levelUI.Object().Child("Canvas")->Get<engine::Canvas>();
    Ref<KapsController> tray = canvas.Object().FindInChildren<KapsController>();
    std::unique_ptr<HexGameTouchController> router;

    Animals level;
    Animals placed;
    Ref<Tiles::EmptyTileBase> placedOn;
    Tiles::TileList<Tiles::TileBase> placedTargets;
    int draggedCount = 0;
};

}
