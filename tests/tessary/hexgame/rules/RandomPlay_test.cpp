#include <gtest/gtest.h>

#include <functional>
#include <set>

#include "engine/time/Random.h"
#include "tessary/hexgame/rules/PlainBoard.h"

namespace Tessary::HexGame::Tiles {

using engine::Random;

namespace {

constexpr int MovesInAll = 10'000;
constexpr int MovesOnABoard = 25;

/// Plays whatever can happen on a board, several things at a time: every hit and every arrival waits for its
/// turn, and any of them may be the next.
class RandomPlay {
public:
    explicit RandomPlay(const BoardPlan& plan) : board(plan) {
        for (const PlannedTile& tile : plan.Tiles()) cells.push_back(tile.cell);
    }

    void StartMove() {
        switch (Random::Int(0, 8)) {
            case 0:
            case 1:
            case 2:
                return PlaceAnimal();
            case 3:
                return HitConnected();
            case 4:
                return Hit(TileTargets::GetRandomTargetTiles(board.model.Tiles(), nullptr, 5));
            case 5:
                return Hit(TileTargets::GetTargetTilesInARow(board.model.Tiles(), Random::Pick(cells)));
            case 6:
                return FreezeTile();
            case 7:
                return ThrowTile();
        }
    }

    void Continue() {
        const int index = Random::Int(0, static_cast<int>(waiting.size()));
        const auto next = std::move(waiting[index]);
        waiting.erase(waiting.begin() + index);
        next();
    }
    bool IsMoving() const { return !waiting.empty(); }

    void ExpectSoundBoard() const {
        std::set<std::pair<int, int>> taken;
        for (const TileModel* tile : board.model.Tiles()) {
            EXPECT_TRUE(taken.emplace(tile->Cell().x, tile->Cell().y).second) << "two tiles on a cell";
            EXPECT_FALSE(tile->IsTargeted() || tile->IsReserved()) << "a reservation is left";
            EXPECT_FALSE(tile->IsBeingDamaged());
            EXPECT_TRUE(tile->IsEmpty() || tile->CurrentLifeCount() > 0) << "a destroyed tile is left";
        }
        EXPECT_EQ(taken.size(), cells.size()) << "a cell is bare";
    }

private:
    void PlaceAnimal() {
        TileModelList free;
        for (TileModel* tile : board.model.Tiles())
            if (tile->CanPlaceAnimal()) free.push_back(tile);
        if (free.empty()) return;

        auto& tile = static_cast<PlainTile&>(*Random::Pick(free));
        const TileColors colors{static_cast<TileColorType>(Random::Int(0, 4)),
                                static_cast<TileColorType>(Random::Int(0, 4))};
        Hit(TileTargets::GetTargetTiles(board.model.Tiles(), tile.Cell(), colors));
        tile.hasAnimal = true;
        waiting.emplace_back([&tile] { tile.hasAnimal = false; });
    }

    void HitConnected() {
        const TileModels tiles = board.model.Tiles();
        TileModel& tile = *Random::Pick(tiles);
        if (!tile.CanBeTargetedByAny() || tile.Traits().kind != TileKind::Color) return;
        Hit(TileTargets::GetConnectedTargetTiles(board.model.Tiles(), tile, tile.Traits().color));
    }

    void Hit(const TileModelList& targets) {
        for (TileModel* target : targets) {
            target->Target(true);
            waiting.emplace_back([this, &tile = static_cast<PlainTile&>(*target)] {
                EXPECT_TRUE(board.Hit(tile)) << "a tile was hit once too often";
                waiting.emplace_back([this, &tile] { EndReaction(tile); });
            });
        }
    }

    void EndReaction(PlainTile& tile) {
        board.EndReaction(tile);
        if (tile.Traits().kind != TileKind::Spawner) return;
        const auto free = TileTargets::GetAvailableEmptyTiles(board.model.Tiles());
        for (std::size_t i = 0; i < free.size() / 2; ++i) Throw(*free[i]);
    }

    void ThrowTile() {
        if (auto* target =
                TileTargets::TryGetRandomEmptyTile(board.model.Tiles(), {}, TileEnemyType::BitterApple))
            Throw(*target);
    }

    void Throw(TileModel& target) {
        board.model.SetAsReserved(target);
        waiting.emplace_back([this, &target] {
            board.LayColor(target.Cell(), static_cast<TileColorType>(Random::Int(0, 4)));
            board.model.Remove(target);
        });
    }

    void FreezeTile() {
        auto* target =
            TileTargets::TryGetColorTileWithNoBlock(board.model.Tiles(), {}, TileEnemyType::AnnoyingAlien);
        if (!target) return;
        waiting.emplace_back([&tile = static_cast<PlainTile&>(*target)] {
            if (tile.CurrentLifeCount() > 0 && tile.CanBeBlocked(TileBlockType::IceBlock))
                tile.PutBlock(TileBlockType::IceBlock, 1);
        });
    }

    PlainBoard board;
    std::vector<ivec3> cells;
    std::vector<std::function<void()>> waiting;
};

BoardPlan MakeRandomPlan() {
    using enum TileColorType;
    TileCatalogue room;
    room.emptyTiles.push_back({.kind = TileKind::Sticky, .lives = 1});
    room.enemyTiles = {{.kind = TileKind::Enemy, .lives = 3, .enemy = TileEnemyType::BitterApple}};
    room.blocks = {TileBlockType::IceBlock, TileBlockType::UnknownBlock};

    std::vector<ivec3> cells;
    for (int y = -2; y <= 2; ++y)
        for (int x = -3; x <= 3; ++x)
            if (Random::Chance(0.8f)) cells.emplace_back(x, y, 0);
    BoardPlan plan({Blue, Green, Orange, Pink},
                   MakeAnimals({{Blue}, {Green}, {Orange}, {Pink}, {Blue, Green}}), room);
    plan.FillRandom(cells, {.emptyTileCount = Random::Int(1, 8),
                            .enemyCount = Random::Int(0, 3),
                            .tileBlockCount = Random::Int(0, 6),
                            .doubleDestroyTileCount = Random::Int(0, 3),
                            .spawnerTileCount = Random::Int(0, 3),
                            .notRandomColorTilePlacement = Random::Chance(0.5f)});
    return plan;
}

}

TEST(RandomPlay, NoTileIsEverLostDoubledOrHitTwice) {
    for (int move = 0; move < MovesInAll;) {
        Random::Seed(move);
        RandomPlay play(MakeRandomPlan());
        for (int i = 0; i < MovesOnABoard; ++i, ++move) {
            play.StartMove();
            while (play.IsMoving() && Random::Chance(0.8f)) play.Continue();
        }
        while (play.IsMoving()) play.Continue();
        play.ExpectSoundBoard();
        if (HasFailure()) FAIL() << "on the board of seed " << move - MovesOnABoard;
    }
}

}
