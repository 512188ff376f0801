#include <gmock/gmock.h>

#include "engine/Authored.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/hexgame/board/special/BoardStage.h"
#include "tessary/hexgame/boosters/BoostersController.h"
#include "tessary/hexgame/boosters/BoosterVfxSet.h"
#include "tessary/hexgame/touch/HexGameTouchController.h"

namespace Tessary::HexGame {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using Tiles::TileBase;

class BoostersBar : public Tiles::BoardStage {
protected:
    BoostersBar() {
        engine::Window::Resize({1280, 720});
        SceneObject& stage = engine::Instantiate(engine::Authored(R"({
            "children": [
                { "name": "BoardCamera", "position": [0, 0, -16.24], "Camera": { "isOrthographic": false, "fieldOfView": 25 } },
                { "name": "ScreenCamera", "position": [0, 0, -10], "Camera": { "order": 1 } },
                { "template": "hexgame/boosters/effects" },
                {
                    "name": "Canvas", "Canvas": { "camera": "#ScreenCamera", "referenceResolution": [1280, 720], "match": 1 },
                    "children": [{ "template": "hexgame/boosters/bar", "BoostersController": { "boosterVfxPool": "#BoosterEffects" } }]
                }
            ]
        })"));
        uiCamera = stage.Child("ScreenCamera")->Get<engine::Camera>();
        boardCamera = stage.Child("BoardCamera")->Get<engine::Camera>();
        board->SetReferences(*uiCamera, *boardCamera);
        root.Add<Quillory::TouchControls>();
        router.emplace(*uiCamera, stage.FindInChildren<engine::Canvas>());
        Quillory::TouchControls::Instance->SetTouchController(*router);
        bar = stage.FindInChildren<BoostersController>();
        bar->SetReferences(*uiCamera, *board);
        bar->SetEventCallbacks(
            {&root, [this] { ++begun; }}, {&root, [this] { ++ended; }},
            {&root, [this](BoosterButton* button) { wanted.push_back(button->BoosterType()); }});
        bar->SetFunctions([this] { return isUIEnabled; }, [this] { return canSave; });
        bar->OnSpawnBooster.Add(
            &root, [this](BoosterBase*, BoosterVfxSet* vfx, TileBase*, Tiles::TileList<TileBase> tiles) {
                drops.push_back({vfx, std::move(tiles)});
            });
    }

    /// With so many of each kind.
    void Begin(int count, std::optional<int> level = {}) {
        for (const BoosterType type : {BoosterType::MagicWand, BoosterType::Hamster, BoosterType::Fish})
            Quillory::SavedData::SetInt(BoosterData::GetSavedDataKey(type), count);
        bar->Init(level);
        RunFrames(2);
    }
    BoosterButton& Button(BoosterType type) const { return *bar->GetBooster(type); }

    // The same finger each time.
    void Take(const BoosterButton& button) {
        engine::Touches::Press(0, vec2(uiCamera->WorldToScreen(button.Position())));
        RunFrames(2);
    }
    void Hold(const TileBase& tile) {
        engine::Touches::Move(0, vec2(boardCamera->WorldToScreen(tile.Object().Position())));
        RunFrames(2);
    }
    void Drop() {
        engine::Touches::Release(0);
        RunFrames(2);
    }
    static int Saved(BoosterType type) { return AllBoostersData::GetBoosterCount(type); }

    struct Dropped {
        Ref<BoosterVfxSet> vfx;
        Tiles::TileList<TileBase> tiles;
    };
    Ref<engine::Camera> uiCamera;
    Ref<engine::Camera> boardCamera;
    std::optional<HexGameTouchController> router;
    Ref<BoostersController> bar;
    bool isUIEnabled = true;
    bool canSave = true;
    int begun = 0;
    int ended = 0;
    std::vector<Dropped> drops;
    std::vector<BoosterType> wanted;
};

TEST_F(BoostersBar, ADropUsesOneAndIsCountedOnce) {
    TileBase& tile = LayBlue(0, 0);
    LayBlue(1, 0);
    Begin(2);
    BoosterButton& fish = Button(BoosterType::Fish);
    const vec3 home = fish.Position();
    for (int left = 1; left >= 0; --left) {
        Take(fish);
        EXPECT_FALSE(Button(BoosterType::Hamster).CanDrag()) << "one at a time";
        Hold(tile);
        Hold(tile);
        Drop();
        EXPECT_EQ(fish.Count(), left);
        EXPECT_EQ(Saved(BoosterType::Fish), left);
        EXPECT_EQ(fish.Position(), home);
    }
    ASSERT_THAT(drops, SizeIs(2));
    EXPECT_THAT(drops[0].tiles, SizeIs(2));
    EXPECT_EQ(drops[0].vfx->Type(), BoosterType::Fish);
    EXPECT_THAT(bar->UsedBoosters(), ElementsAre(Pair(BoosterType::Fish, 2)));
    EXPECT_EQ(begun, 2);
    EXPECT_EQ(ended, 2);

    // Now it asks for more.
    RunFor(0.5);
    EXPECT_FALSE(fish.CanDrag());
    EXPECT_TRUE(fish.Object().Child("Plus")->IsActive());
    EXPECT_FALSE(fish.Object().Child("Count")->IsActive());
    Take(fish);
    Drop();
    EXPECT_THAT(wanted, ElementsAre(BoosterType::Fish));
    fish.Add(1, true, true);
    RunFor(0.5);
    EXPECT_TRUE(fish.CanDrag());
    EXPECT_EQ(Saved(BoosterType::Fish), 1);
}

TEST_F(BoostersBar, AfterADropNoneCanBeTakenWhileTheBoardIsBusy) {
    TileBase& tile = LayBlue(0, 0);
    Begin(2);
    Take(Button(BoosterType::Fish));
    Hold(tile);
    isUIEnabled = false;
    Drop();
    EXPECT_FALSE(Button(BoosterType::Hamster).CanDrag());
}

TEST_F(BoostersBar, InATutorialNothingIsSavedAndOnlyTheHintedCellsCount) {
    canSave = false;
    TileBase& hinted = LayBlue(0, 0);
    TileBase& other = LayBlue(0, 2);
    Begin(1);
    BoosterButton& fish = Button(BoosterType::Fish);
    fish.Add(2, false, false);
    fish.SetHintCell(hinted.Cell());
    for (TileBase* tile : {&other, &hinted}) {
        Take(fish);
        Hold(*tile);
        Drop();
        RunFor(0.5);
    }
    EXPECT_THAT(drops, SizeIs(1));
    EXPECT_EQ(fish.Count(), 2);
    EXPECT_EQ(Saved(BoosterType::Fish), 1);
}

TEST_F(BoostersBar, WithoutATargetOrWhenItIsSwitchedOffItFliesBackUnused) {
    TileBase& tile = LayBlue(0, 0);
    TileBase& empty = board->CreateEmptyTile({0, 2, 0});
    Begin(1);
    BoosterButton& wand = Button(BoosterType::MagicWand);
    const vec3 home = wand.Position();

    Take(wand);
    Hold(empty);
    Drop();
    RunFor(0.5);

    Take(wand);
    Hold(tile);
    bar->DisableInteraction();
    EXPECT_FALSE(wand.IsDragging());
    Drop();
    RunFor(0.5);

    EXPECT_THAT(drops, IsEmpty());
    EXPECT_THAT(bar->UsedBoosters(), IsEmpty());
    EXPECT_EQ(Saved(BoosterType::MagicWand), 1);
    EXPECT_LT(glm::distance(wand.Position(), home), 1e-3);
}

/// Moves overlap: while the child thinks, an animal takes what the booster hangs over.
TEST_F(BoostersBar, TilesThatAnotherMoveTookAreLeftOut) {
    TileBase& first = LayBlue(0, 0);
    TileBase& second = LayBlue(1, 0);
    Begin(2);
    BoosterButton& fish = Button(BoosterType::Fish);
    Take(fish);
    Hold(first);
    second.Target(true);
    Drop();
    ASSERT_THAT(drops, SizeIs(1));
    EXPECT_THAT(drops[0].tiles, ElementsAre(Ref(first)));

    Take(fish);
    Hold(first);
    first.Object().DestroyNow();
    Drop();
    EXPECT_THAT(drops, SizeIs(1));
    EXPECT_EQ(fish.Count(), 1);
}

TEST_F(BoostersBar, KindsAreLockedBeforeTheirLevel) {
    const int first = Asset<BoosterData>::Load("hexgame/boosters/hamster")->LevelNumberToUnlockFrom();
    BoosterButton& hamster = Button(BoosterType::Hamster);
    for (const std::optional<int> level :
         {std::optional(first - 1), std::optional(first), std::optional<int>()}) {
        Begin(1, level);
        const bool isLocked = level == first - 1;
        EXPECT_EQ(hamster.CanDrag(), !isLocked);
        EXPECT_EQ(hamster.Object().Child("Lock")->IsActive(), isLocked);
        EXPECT_EQ(hamster.Object().Child("Count")->IsActive(), !isLocked);
        hamster.Add(2, false, true);
        EXPECT_EQ(Saved(BoosterType::Hamster), 3) << "what is given adds to what was there";
    }
}

TEST_F(BoostersBar, AtRestTheButtonsTakeTurns) {
    Begin(1);
    bar->EnableBoostersAnimation(true);
    BoosterButton& wand = Button(BoosterType::MagicWand);
    BoosterButton& hamster = Button(BoosterType::Hamster);
    RunFor(3.2);
    EXPECT_TRUE(wand.IsPlayingIdleAnimation());
    // One that goes in the middle of it holds up nobody.
    wand.Object().SetActive(false);
    RunFor(0.6);
    EXPECT_TRUE(hamster.IsPlayingIdleAnimation());
    Take(hamster);
    RunFor(0.1);
    EXPECT_FALSE(hamster.IsPlayingIdleAnimation());
    EXPECT_EQ(hamster.Object().LocalAngles().z, 0);
}

/// A lesson waits until the effect has gone.
TEST_F(BoostersBar, EffectsComeToAnEndAlsoWhenTheyAreSwitchedOff) {
    TileBase& tile = LayBlue(0, 0);
    Begin(9);
    for (const BoosterType type : {BoosterType::MagicWand, BoosterType::Hamster, BoosterType::Fish}) {
        SCOPED_TRACE(static_cast<int>(type));
        for (const bool isSwitchedOff : {false, true, false}) {
            BoosterButton& button = Button(type);
            Take(button);
            Hold(tile);
            Drop();
            BoosterVfxSet& vfx = *drops.back().vfx;
            int hits = 0;
            vfx.PlayTargetingVfx({}, tile.Cell(), {&root, [&](ivec3) { ++hits; }}, {}, 0);
            EXPECT_TRUE(bar->IsPlayingVfx(type));
            RunFor(0.1);
            if (isSwitchedOff) vfx.Object().SetActive(false);
            RunFor(6);
            EXPECT_FALSE(bar->IsPlayingVfx(type));
            if (!isSwitchedOff) EXPECT_EQ(hits, 1);
        }
    }
}

}
