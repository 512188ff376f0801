#include "BoardStage.h"
#include "tessary/hexgame/board/special/HeartsController.h"
#include "tessary/hexgame/board/special/OccupiedAnnoyingAlienTile.h"
#include "tessary/hexgame/board/special/OccupiedBitterAppleTile.h"
#include "tessary/hexgame/board/tiles/TileBlockBase.h"

namespace Tessary::HexGame::Tiles {

class Enemies : public BoardStage {
protected:
    /// An enemy in the middle, and free cells in the lowest row.
    OccupiedEnemyTileBase& Meet(TileEnemyType enemy, int freeCells) {
        LevelData level;
        level.enemyCells = {{{0, 0, 0}, enemy}};
        for (int x = 0; x < freeCells; ++x) level.emptyCells.emplace_back(x - 1, -2, 0);
        Load(level);
        cellCount = 1 + freeCells;
        return Only<OccupiedEnemyTileBase>();
    }
    /// More than it has hearts to show.
    static void GiveLives(OccupiedEnemyTileBase& enemy, int lives) {
        struct Opened : OccupiedEnemyTileBase {
            using TileModel::Begin;
        };
        TileTraits traits = enemy.Traits();
        traits.lives = lives;
        (enemy.*&Opened::Begin)(traits, enemy.Cell());
    }

    Action Count() {
        return {engine::Forever, [this] { ++calls; }};
    }
    int calls = 0;
};

TEST_F(Enemies, LoseAHeartWithEachHitAndLeaveAFreeCellAfterTheLast) {
    OccupiedEnemyTileBase& apple = Meet(TileEnemyType::BitterApple, 0);
    const auto hearts = apple.Object().FindAllInChildren<Heart>(true);
    ASSERT_EQ(apple.CurrentLifeCount(), 2);
    EXPECT_FALSE(apple.CanBeBlocked(TileBlockType::IceBlock));

    Hit(apple);
    EXPECT_FALSE(hearts[0]->IsRemoved());
    EXPECT_TRUE(hearts[1]->IsRemoved());
    EXPECT_TRUE(apple.IsBeingDamaged());
    RunFor(2);
    Hit(apple);
    EXPECT_TRUE(hearts[0]->IsRemoved());
    RunFor(2);
    EXPECT_TRUE(At<TileBase>(0, 0).IsEmpty());
    ExpectOrder();
}

TEST_F(Enemies, AnAppleThrowsAColourTileThatNobodyHitsBeforeItHasLanded) {
    Meet(TileEnemyType::BitterApple, 1);
    EXPECT_FALSE(Only<OccupiedEnemyTileBase>().CanAttack()) << "with one free cell";
    board->CreateEmptyTile({0, -2, 0});
    ++cellCount;

    int created = 0;
    board->OnColorTileCreated.Add(engine::Forever, [&](OccupiedColorTile*) { ++created; });
    board->TryShowEnemyAttackSequence(Count());
    RunFrames(2);
    const Ref<OccupiedColorTile> thrown = Only<OccupiedColorTile>();
    EXPECT_FALSE(thrown->CanBeTargetedByAny());
    EXPECT_TRUE(board->Model().IsAwaitingTiles());
    EXPECT_FALSE(board->WillAllTilesBeDestroyed());
    EXPECT_EQ(calls, 0);

    RunFor(4);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(created, 1);
    EXPECT_TRUE(thrown->Object().IsActiveInHierarchy());
    EXPECT_TRUE(thrown->CanBeTargeted(TileColorType::Blue));
    ExpectOrder();
}

TEST_F(Enemies, AThrownTileLandsEvenWhenItsAppleIsDestroyedMeanwhile) {
    OccupiedEnemyTileBase& apple = Meet(TileEnemyType::BitterApple, 2);
    board->TryShowEnemyAttackSequence(Count());
    RunFor(0.3);
    for (int i = 0; i < 3; ++i) Hit(apple);
    RunFor(4);
    EXPECT_TRUE(Only<OccupiedColorTile>().Object().IsActiveInHierarchy());
    EXPECT_EQ(calls, 1) << "the turn goes on without it";
    ExpectOrder();
}

TEST_F(Enemies, AnAlienFreezesAColourTile) {
    OccupiedEnemyTileBase& alien = Meet(TileEnemyType::AnnoyingAlien, 0);
    EXPECT_FALSE(alien.CanAttack());
    OccupiedColorTile& tile = LayBlue(0, 2);
    ++cellCount;

    board->TryShowEnemyAttackSequence(Count());
    RunFor(4);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(tile.BlockType(), TileBlockType::IceBlock);
    EXPECT_FALSE(alien.CanAttack()) << "it is frozen already";

    Hit(tile);
    RunFor(2);
    EXPECT_FALSE(tile.HasBlock());
    ExpectOrder();
}

TEST_F(Enemies, AHitAlienEscapesToAnotherCellIfItHasTwoToChooseFrom) {
    OccupiedEnemyTileBase& cornered = Meet(TileEnemyType::AnnoyingAlien, 1);
    Hit(cornered);
    RunFor(4);
    EXPECT_EQ(cornered.Cell(), engine::ivec3(0));
    board->Clear();
    board->TilemapLoader().OnBeforeLoad();

    OccupiedEnemyTileBase& alien = Meet(TileEnemyType::AnnoyingAlien, 1);
    board->CreateEmptyTile({0, -2, 0});
    ++cellCount;
    Hit(alien);
    EXPECT_TRUE(alien.IsBeingDamaged());
    RunFor(6);
    EXPECT_EQ(alien.Cell().y, -2);
    EXPECT_TRUE(At<TileBase>(0, 0).IsEmpty());
    ExpectOrder();
}

TEST_F(Enemies, AnAlienThatIsNeverHitShowsItsHeartsUntilItIs) {
    OccupiedEnemyTileBase& alien = Meet(TileEnemyType::AnnoyingAlien, 0);
    OccupiedColorTile& tile = LayBlue(0, 2);
    const SceneObject& hearts = alien.Object().FindInChildren<HeartsController>()->Object();
    const auto throb = [&] {
        std::pair<float, float> sizes{10, 0};
        for (int frame = 0; frame < 60; ++frame) {
            RunFrames(1);
            sizes.first = std::min(sizes.first, hearts.LocalScale().x);
            sizes.second = std::max(sizes.second, hearts.LocalScale().x);
        }
        return sizes.second - sizes.first;
    };
    for (int turn = 0; turn < 3; ++turn) {
        EXPECT_EQ(throb(), 0) << turn;
        const int before = calls;
        board->TryShowEnemyAttackSequence(Count());
        while (calls == before) {
            // A child taps it meanwhile.
            if (alien.CanClick()) alien.OnClickStart({});
            RunFrames(1);
        }
        RunFor(3);
        if (turn < 2) {
            Hit(tile);
            RunFor(3);
        }
    }
    EXPECT_GT(throb(), 0.3f);
    Hit(alien);
    RunFor(5);
    EXPECT_EQ(throb(), 0);
}

/// A combo can hit it anywhere on its way.
TEST_F(Enemies, HitsDuringAnEscapeLeaveNoTraceOfIt) {
    for (const int lives : {2, 3})
        for (float moment = 0.1f; moment < 3.5f; moment += 0.23f) {
            SCOPED_TRACE(std::to_string(moment) + " with " + std::to_string(lives));
            OccupiedEnemyTileBase& alien = Meet(TileEnemyType::AnnoyingAlien, 3);
            GiveLives(alien, lives);
            Hit(alien);
            RunFor(moment);
            Hit(alien);
            RunFor(8);
            EXPECT_EQ(board->HasEnemies(), lives == 3);
            ExpectOrder();
            board->Clear();
            board->TilemapLoader().OnBeforeLoad();
        }
}

TEST_F(Enemies, AnIntroductionCanBeSkippedAtAnyMoment) {
    for (const TileEnemyType kind : {TileEnemyType::BitterApple, TileEnemyType::AnnoyingAlien})
        for (float moment = 0; moment < 12; moment += 0.57f) {
            SCOPED_TRACE(std::string(engine::NameOf(kind)) + " after " + std::to_string(moment));
            OccupiedEnemyTileBase& enemy = Meet(kind, 0);
            SceneObject& character = *enemy.Object().Child("Character");
            const vec3 place = character.LocalPosition();
            const vec3 size = character.Child("Skeleton")->LocalScale();

            board->PrepareForTileIntroduction(enemy);
            EXPECT_FALSE(character.IsActive());
            EXPECT_FALSE(enemy.ShowHearts());
            calls = 0;
            bool isSkipped = false;
            board->IntroduceTile(enemy, Count(), [&] { return isSkipped; });
            RunFor(moment);
            isSkipped = true;
            RunFor(3);

            EXPECT_EQ(calls, 1);
            EXPECT_TRUE(enemy.ShowHearts());
            EXPECT_TRUE(character.IsActiveInHierarchy());
            EXPECT_EQ(character.Parent(), &enemy.Object());
            EXPECT_EQ(character.LocalPosition(), place);
            EXPECT_EQ(character.Child("Skeleton")->LocalScale(), size);
            board->Clear();
            board->TilemapLoader().OnBeforeLoad();
        }
}

}
