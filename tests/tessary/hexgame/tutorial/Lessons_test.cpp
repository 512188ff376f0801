#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/hexgame/board/tiles/TileReferences.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/level/LevelStage.h"
#include "tessary/hexgame/touch/HexGameTouchController.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/hexgame/ui/PauseButton.h"
#include "tessary/shared/animation/motion/Toy.h"

using testing::SizeIs;

namespace Tessary::HexGame {

struct Lesson {
    const char* name;
    int level;
    int fewestTurns;
    int mostTurns;
    std::optional<BoosterType> booster = {};
    /// Those that the level gives after the lesson.
    int gift = 0;
};
void PrintTo(const Lesson& lesson, std::ostream* out) {
    *out << lesson.name;
}

/// A child who is taught, and does only what can be seen.
class Lessons : public LevelStage, public testing::WithParamInterface<Lesson> {
protected:
    void Begin() {
        Enter(GetParam().level);
        Click("GoalsPopup", "CloseButton");
        tutorial = Scenes::Find<TutorialController>();
    }
    bool IsOver() const { return !tutorial->IsTutorialActive(); }
    /// Until the hand has shown the next move. False when the lesson is over.
    bool AwaitHand() {
        RunUntil([this] { return IsOver() || IsHandShown(); });
        return !IsOver();
    }
    /// What answers to a finger now.
    std::vector<std::string> Usable() const {
        std::vector<std::string> usable;
        for (const auto& kap : tray->SpawnedKaps())
            if (kap->CanDrag()) usable.push_back(kap->Object().name);
        for (const auto type : {BoosterType::MagicWand, BoosterType::Hamster, BoosterType::Fish})
            if (ui->GetBoosterButton(type)->CanDrag()) usable.emplace_back(engine::NameOf(type));
        if (Scenes::Find<PauseButton>()->Interactable()) usable.emplace_back("pause");
        for (const auto& tile : board->GetAllTiles())
            if (tile->CanClick()) usable.push_back(tile->Object().name);
        for (const Shared::Toy* toy : Scenes::FindAll<Shared::Toy>())
            if (Answers(*toy)) usable.push_back(toy->Object().name);
        if (Scenes::Find<RequirementsCharacterBase>()->CanClick()) usable.emplace_back("collector");
        return usable;
    }
    bool Answers(const Shared::Toy& toy) const {
        HexGameTouchController router(ui->UICamera(), &ui->Object().Child("Canvas")->Get<engine::Canvas>());
        const bool isOnCanvas = toy.Object().IsBelow(ui->Object());
        const engine::Camera& camera = isOnCanvas ? ui->UICamera() : *engine::Camera::Main();
        Quillory::TouchInput touch({.position = vec2(camera.WorldToScreen(toy.Object().Position()))});
        router.TouchBegin(touch);
        return touch.ClickObject == &toy;
    }
    /// It pulses as the hand passes.
    static bool IsLit(const Tiles::TileBase& tile) {
        return tile.References().highlightRenderer->Object().IsActive();
    }
    /// Those that are lit, or those that will be hit.
    std::set<std::pair<int, int>> Cells(bool (*areMeant)(const Tiles::TileBase& tile)) const {
        std::set<std::pair<int, int>> cells;
        for (const auto& tile : board->GetAllTiles())
            if (areMeant(*tile)) cells.emplace(tile->Cell().x, tile->Cell().y);
        return cells;
    }
    /// Kaps and boosters onto every cell, and taps on all the rest.
    void TryEverythingElse() {
        std::vector<vec2> things{OnScreen(Scenes::Find<PauseButton>()->Object())};
        for (const auto& kap : tray->SpawnedKaps()) things.push_back(OnScreen(kap->Object()));
        for (const auto type : {BoosterType::MagicWand, BoosterType::Hamster, BoosterType::Fish})
            things.push_back(OnScreen(ui->GetBoosterButton(type)->Object()));
        const vec2 meant(Hand().EndPos());
        for (const vec2 thing : things) {
            Drag(thing, thing);
            for (const auto& tile : board->GetAllTiles()) {
                const vec2 place(engine::Camera::Main()->WorldToScreen(tile->Object().Position()));
                // What pulses takes some boosters, too.
                if (glm::distance(place, meant) < 200 || IsLit(*tile)) continue;
                Drag(thing, place);
                break;
            }
        }
        RunFor(0.5);
    }
    vec2 OnScreen(const SceneObject& object) const {
        return vec2(ui->UICamera().WorldToScreen(object.Position()));
    }
    static int SavedBoosters(BoosterType type) {
        return SavedData::GetInt("BoosterCount_" + std::string(engine::NameOf(type)), 0);
    }

    Ref<TutorialController> tutorial;
};

TEST_P(Lessons, AreLearntByWhoeverFollowsTheHand) {
    Begin();
    int turns = 0;
    for (; AwaitHand(); ++turns) {
        EXPECT_THAT(Usable(), SizeIs(1)) << "only one thing may ask to be touched";
        const auto shown = Cells(IsLit);
        auto whole = Cells([](const Tiles::TileBase& tile) { return !tile.IsEmpty(); });
        FollowHand();
        EXPECT_TRUE(game->IsMoveUnderWay()) << "what the hand shows must work";
        for (const auto& cell : Cells([](const Tiles::TileBase& tile) {
                 return !tile.IsEmpty() && !tile.IsTargeted() && !tile.IsBeingDamaged();
             }))
            whole.erase(cell);
        EXPECT_EQ(whole, shown) << "what is lit is what is hit";
        RunUntil([this] { return IsOver() || !game->IsMoveUnderWay(); });
    }
    EXPECT_GE(turns, GetParam().fewestTurns);
    EXPECT_LE(turns, GetParam().mostTurns);
    EXPECT_EQ(tutorial->OverlayStrength(), 0);
    if (const auto booster = GetParam().booster)
        EXPECT_EQ(SavedBoosters(*booster), 1) << "the level's own gift, and none of those that were lent";
    RunFor(8);
    if (ends.empty()) EXPECT_GT(Usable().size(), 1u) << "now the child plays alone";
}

TEST_P(Lessons, LeaveNoKapLockedThatComesAsTheyEnd) {
    Begin();
    while (AwaitHand()) {
        FollowHand();
        RunUntil([this] { return !game->IsMoveUnderWay(); });
        RunUntil([this] { return IsHandShown() || tutorial->OverlayStrength() < 1; });
        if (!IsHandShown()) tray->RespawnKaps(board->GetAllTiles());
    }
    RunFor(1);
    for (const auto& kap : tray->SpawnedKaps()) EXPECT_TRUE(kap->Interactable);
}

TEST_P(Lessons, WaitForAChildThatDoesEverythingElseFirst) {
    Begin();
    int turns = 0;
    for (; AwaitHand(); ++turns) {
        TryEverythingElse();
        EXPECT_FALSE(game->IsMoveUnderWay());
        EXPECT_FALSE(ui->IsPopupShown());
        ASSERT_TRUE(AwaitHand());
        FollowHand();
        EXPECT_TRUE(game->IsMoveUnderWay());
        RunUntil([this] { return IsOver() || !game->IsMoveUnderWay(); });
    }
    EXPECT_GE(turns, GetParam().fewestTurns);
}

TEST_P(Lessons, LetNothingShineThatTheyDoNotShow) {
    // Its rubber ring stands before the animals that swim in it.
    Collection::DollhouseRoomTypeHelper::SetRoomType(DollhouseRoomType::Beach);
    Begin();
    RunUntil([this] { return tutorial->OverlayStrength() > 0.95f; });
    for (const auto& tile : board->GetAllTiles()) tile->SetCustomTutorialOverlayAlpha(1);
    if (const auto booster = GetParam().booster)
        ui->GetBoosterButton(*booster)->SetCustomTutorialOverlayAlpha(1);

    std::string error;
    ASSERT_TRUE(engine::Window::Open({.size = {1280, 720}, .isOffscreen = true}, error)) << error;
    RunFrames(1);
    std::vector<std::uint8_t> pixels = engine::GraphicsDevice::ReadFrame().rgba;
    for (std::size_t opacity = 3; opacity < pixels.size(); opacity += 4) pixels[opacity] = 0;
    // White in the dark has 140 at most.
    EXPECT_EQ(std::ranges::count_if(pixels, [](int part) { return part > 150; }), 0);
}

INSTANTIATE_TEST_SUITE_P(All, Lessons,
                         testing::Values(Lesson{"KapDrag", 1, 2, 2}, Lesson{"QuickKapDrag", 2, 1, 1},
                                         Lesson{"Ice", 3, 1, 3},
                                         Lesson{"MagicWand", 4, 2, 2, BoosterType::MagicWand, 1},
                                         Lesson{"Hamster", 7, 2, 2, BoosterType::Hamster, 1},
                                         Lesson{"Fish", 10, 2, 2, BoosterType::Fish, 1}),
                         [](const auto& info) { return std::string(info.param.name); });

using BoosterLesson = LevelStage;

TEST_F(BoosterLesson, KeepsWhoCollectsInTheLightUntilAllIsLight) {
    Enter(4);
    Click("GoalsPopup", "CloseButton");
    for (int turn = 0; turn < TutorialController::BOOSTER_DRAG_COUNT; ++turn) {
        RunUntil(IsHandShown);
        FollowHand();
    }
    RunUntil([] { return Scenes::Find<TutorialController>()->OverlayStrength() < 1; });
    EXPECT_EQ(Scenes::Find<RequirementsCharacterBase>()->GetTutorialOverlayAlpha(), 0);
}

}
