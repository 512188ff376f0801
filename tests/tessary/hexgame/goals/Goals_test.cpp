#include <gmock/gmock.h>

#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "engine/ui/WorldLabel.h"
#include "tessary/collection/kaps/KapIcons.h"
#include "tessary/hexgame/board/special/BoardStage.h"
#include "tessary/hexgame/goals/RequirementPuzzle.h"
#include "tessary/hexgame/goals/RequirementsThoughtBubble.h"

namespace Tessary::HexGame {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Tiles::CustomCellTileType;
using enum Tessary::TileColorType;

/// The bubble of the game, and somebody who counts how often the level is won.
class Goals : public Tiles::BoardStage {
protected:
    Goals()
        : bubble(engine::Instantiate(engine::Templates::Load("hexgame/goals/bubble"))
                     .Get<RequirementsThoughtBubble>()) {
        bubble.SetReferences(
            Asset<Collection::DollhouseRoomKapIconDataList>::Load("collection/icons/color-room"),
            Asset<Tiles::TileData>::Load("hexgame/tiles/color-room"));
    }

    void Want(const std::vector<std::pair<TileColorType, int>>& goals) {
        Tiles::ColorCount count;
        for (const auto& [color, tiles] : goals) count[color] = tiles;
        bubble.Init(count, {}, Win());
    }
    Action Win() {
        return {&root, [this] { ++wins; }};
    }
    /// Takes a tile that arrives at once.
    void Collect(TileColorType color) {
        if (auto* item = bubble.TryCollect(color, 1, false)) item->UpdateText();
    }
    /// What a child sees, from the top down.
    std::vector<std::string> Shown() const {
        std::vector<std::string> shown;
        for (const auto& item : bubble.Items()) {
            const auto* label = item->Object().FindInChildren<engine::WorldLabel>();
            const bool isChecked = item->Object().Child("Check")->IsActive();
            shown.push_back((label ? label->GetText() : "") + (isChecked ? " done" : ""));
        }
        return shown;
    }

    RequirementsThoughtBubble& bubble;
    int wins = 0;
};

TEST_F(Goals, TheLevelIsWonOnceWhenTheLastCountHasArrived) {
    Want({{Red, 1}, {Blue, 2}, {Green, 0}});
    EXPECT_THAT(Shown(), ElementsAre("0/2", "0/1"));
    EXPECT_EQ(bubble.Items()[0]->Object().name, "RequirementItem_Blue");

    Collect(Blue);
    RequirementItem* lastBlue = bubble.TryCollect(Blue, 1, false);
    EXPECT_TRUE(bubble.IsCollected(Blue));
    EXPECT_EQ(bubble.TryCollect(Blue, 1, false), nullptr);
    Collect(Red);
    EXPECT_TRUE(bubble.IsAllRequirementsCollected());
    EXPECT_EQ(wins, 0);
    RunFor(0.5);
    // The red label was the first to end when everything was taken.
    EXPECT_EQ(wins, 1);

    for (int i = 0; i < 3; ++i) {
        lastBlue->UpdateText();
        RunFor(0.5);
    }
    EXPECT_THAT(Shown(), ElementsAre(" done", " done"));
    EXPECT_EQ(wins, 1);
}

TEST_F(Goals, ANewTileReopensItsGoal) {
    Want({{Blue, 1}, {Red, 1}});
    Collect(Blue);
    RunFor(0.5);
    EXPECT_THAT(Shown(), ElementsAre(" done", "0/1"));
    bubble.IncrementColorRequirement(Blue, 1);
    RunFor(0.1);
    EXPECT_THAT(Shown(), ElementsAre("", "0/1")) << "the label waits for the checkmark's time";
    RunFor(0.5);
    EXPECT_THAT(Shown(), ElementsAre("1/2", "0/1"));

    Collect(Red);
    RunFor(0.5);
    EXPECT_EQ(wins, 0);
    Collect(Blue);
    RunFor(0.5);
    EXPECT_EQ(wins, 1);
}

TEST_F(Goals, AColourThatWasMissingAtTheStartNeverCounts) {
    Want({{Blue, 1}});
    engine::Log::KeepLines();
    bubble.IncrementColorRequirement(Red, 1);
    EXPECT_THAT(engine::Log::TakeLines(), ElementsAre(HasSubstr("Red requirement doesn't exist!")));
    EXPECT_EQ(bubble.TryCollect(Red, 1, false), nullptr);
    EXPECT_FALSE(bubble.IsCollected(Red));
    Collect(Blue);
    RunFor(0.5);
    EXPECT_EQ(wins, 1);
}

TEST_F(Goals, SpawnersCountOnlyWhereTheyAreTheGoal) {
    Want({{Blue, 1}});
    EXPECT_EQ(bubble.TryCollect(CustomCellTileType::SpawnerTile, 1, false), nullptr);
    bubble.Init(RequirementsType::TileSpawner, {{CustomCellTileType::SpawnerTile, 2}}, Win());
    EXPECT_EQ(bubble.TryCollect(Blue, 1, false), nullptr);
    engine::Log::KeepLines();
    bubble.IncrementColorRequirement(Blue, 1);
    EXPECT_THAT(engine::Log::TakeLines(), IsEmpty());

    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(wins, 0);
        EXPECT_FALSE(bubble.IsAllRequirementsCollected());
        EXPECT_NE(bubble.TryCollect(CustomCellTileType::SpawnerTile, 1, true), nullptr);
        RunFor(0.5);
    }
    EXPECT_EQ(wins, 1);
}

TEST_F(Goals, TheBubbleGrowsWithItsGoals) {
    const auto& paper = bubble.Object().Child("Paper")->Get<engine::SpriteRenderer>();
    std::vector<vec2> sizes;
    for (const auto& goals : std::vector<std::vector<std::pair<TileColorType, int>>>{
             {{Yellow, 1}}, {{Yellow, 1}, {Blue, 1}}, {{Yellow, 1}, {Blue, 1}, {Red, 1}, {Green, 1}}}) {
        Want(goals);
        sizes.push_back(paper.DrawnSize());
        const auto& items = bubble.Items();
        for (std::size_t i = 1; i < items.size(); ++i)
            EXPECT_LT(items[i]->Object().LocalPosition().y, items[i - 1]->Object().LocalPosition().y);
        EXPECT_LT(items[0]->Object().LocalPosition().y, sizes.back().y);
    }
    EXPECT_EQ(sizes[0].x, sizes[2].x);
    EXPECT_NEAR(sizes[2].y - sizes[1].y, 2 * (sizes[1].y - sizes[0].y), 1e-4);
}

class HiddenPicture : public Goals {
protected:
    std::ptrdiff_t SeenPieces() const {
        return std::ranges::count_if(bubble.Puzzle()->Object().FindAllInChildren<engine::SpriteMask>(),
                                     [](const auto* mask) { return mask->IsRunning(); });
    }
};

TEST_F(HiddenPicture, EachPieceFromTheBoardUncoversItsShare) {
    bubble.Init(3, Win());
    EXPECT_TRUE(bubble.GetPuzzleSprite());
    std::vector<RequirementPuzzleItem*> taken;
    for (int i = 0; i < 3; ++i) taken.push_back(bubble.TryCollectPuzzlePiece(false));
    EXPECT_EQ(bubble.TryCollectPuzzlePiece(false), nullptr);
    EXPECT_TRUE(bubble.IsAllRequirementsCollected());
    RunFor(1);
    EXPECT_EQ(SeenPieces(), 0) << "they are still on their way";

    std::ptrdiff_t seen = 0;
    for (const int share : {4, 3, 3}) {
        EXPECT_EQ(wins, 0);
        taken.front()->Collect(true);
        taken.erase(taken.begin());
        RunFor(0.2);
        EXPECT_EQ(SeenPieces(), seen += share);
    }
    EXPECT_EQ(wins, 1);
}

TEST_F(HiddenPicture, AsksForNoMorePiecesThanThereAre) {
    bubble.Init(50, Win());
    int pieces = 0;
    while (bubble.TryCollectPuzzlePiece(true)) ++pieces;
    EXPECT_EQ(pieces, 10);
    EXPECT_EQ(wins, 1);
}

TEST_F(HiddenPicture, WithoutPiecesOnTheBoardThereIsNothingToCollect) {
    bubble.Init(0, Win());
    EXPECT_EQ(bubble.TryCollectPuzzlePiece(true), nullptr);
    EXPECT_TRUE(bubble.IsAllRequirementsCollected());
    RunFor(1);
    EXPECT_EQ(wins, 0);
    Want({{Blue, 1}});
    EXPECT_EQ(bubble.Puzzle(), nullptr);
}

}
