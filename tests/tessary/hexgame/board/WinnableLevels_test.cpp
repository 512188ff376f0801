#include <algorithm>

#include "engine/drawing/Tilemap.h"
#include "engine/Stage.h"
#include "tessary/collection/AnimalDataHelper.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/hexgame/board/levels/AllLevelsData.h"
#include "tessary/hexgame/board/PlainBoard.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"

namespace Tessary::HexGame::Tiles {

using engine::Random;

namespace {

constexpr int Levels = 300;
constexpr int HandmadeTries = 40;
constexpr int Refreshes = 5;
constexpr std::size_t KapsInTheTray = 4;

/// A child that always takes the kap and the cell that hit most.
class SimplePlayer {
public:
    SimplePlayer(PlainBoard& board, const AnimalDataList& animals,
                 RequirementsType goal = RequirementsType::Default)
        : board(board), animals(animals), colors(TileColorLogic::GetColors(animals)), goal(goal) {}

    bool Wins() {
        for (int deal = 0; deal <= Refreshes; ++deal) {
            queue = animals;
            while (DropUselessKaps(), !queue.empty()) {
                if (!PlaceBestKap()) break;
                if (IsGoalReached()) return true;
            }
        }
        return false;
    }

private:
    bool IsGoalReached() const {
        return board.model.WillAllTilesBeDestroyed() ||
               (goal == RequirementsType::TileSpawner && board.model.GetCount(TileKind::Spawner) == 0);
    }

    void DropUselessKaps() {
        std::erase_if(queue, [&](const auto& animal) {
            return std::ranges::none_of(board.model.Tiles(), [&](const TileModel* tile) {
                return std::ranges::any_of(animal->ColorTypes,
                                           [&](TileColorType color) { return tile->CanBeTargeted(color); });
            });
        });
    }

    /// False when no kap can be placed at all.
    bool PlaceBestKap() {
        TileModelList free;
        for (TileModel* tile : board.model.Tiles())
            if (tile->CanPlaceAnimal() && board.model.HasTargetNearby(tile->Cell())) free.push_back(tile);
        if (free.empty()) return false;

        TileTargets::Placement best;
        std::size_t bestKap = 0;
        for (std::size_t kap = 0; kap < std::min(queue.size(), KapsInTheTray); ++kap) {
            auto placement = TileTargets::GetBestEmptyTile(board.model.Tiles(), free, queue[kap]->ColorTypes);
            if (placement.targetTiles.size() <= best.targetTiles.size()) continue;
            best = std::move(placement);
            bestKap = kap;
        }
        queue.erase(queue.begin() + bestKap);
        int burstSpawners = 0;
        for (TileModel* target : best.targetTiles) {
            board.HitAtOnce(static_cast<PlainTile&>(*target));
            burstSpawners += target->Traits().kind == TileKind::Spawner;
        }
        while (burstSpawners-- > 0) ThrowTiles();
        LetEnemiesAttack();
        return true;
    }

    /// A new colour tile in the place of a free one.
    void CoverCell(TileModel& freeTile) {
        board.LayColor(freeTile.Cell(), Random::Pick(colors));
        board.model.Remove(freeTile);
    }

    void ThrowTiles() {
        const TileModelList free = TileTargets::GetAvailableEmptyTiles(board.model.Tiles());
        for (std::size_t i = 0; i < std::min<std::size_t>(free.size() / 2, 10); ++i) CoverCell(*free[i]);
    }

    void LetEnemiesAttack() {
        const std::vector<TileModel*> tiles(board.model.Tiles().begin(), board.model.Tiles().end());
        for (const TileModel* tile : tiles) {
            if (tile->Traits().kind != TileKind::Enemy) continue;
            const TileEnemyType enemy = tile->Traits().enemy;
            if (enemy == TileEnemyType::BitterApple) {
                if (auto* cell = TileTargets::TryGetRandomEmptyTile(board.model.Tiles(), tile->Cell(), enemy))
                    CoverCell(*cell);
            } else if (auto* color = TileTargets::TryGetColorTileWithNoBlock(board.model.Tiles(),
                                                                             tile->Cell(), enemy)) {
                static_cast<PlainTile*>(color)->PutBlock(TileBlockType::IceBlock, 1);
            }
        }
    }

    PlainBoard& board;
    const AnimalDataList& animals;
    TileColors colors;
    RequirementsType goal;
    AnimalDataList queue;
};

}

class WinnableLevels : public engine::Stage {
protected:
    static AnimalDataList GetFirstAnimals() {
        const auto& manager =
            engine::Templates::Load("collection/collection").Get<Collection::AnimalManager>();
        AnimalDataList animals = manager.GetAllAnimalsData();
        std::erase_if(animals, [&](const auto& animal) {
            return std::ranges::count(manager.InitialAnimalKeys(), animal->FullKey()) == 0;
        });
        return animals;
    }
};

TEST_F(WinnableLevels, WhenTheyAreGenerated) {
    const AnimalDataList animals = GetFirstAnimals();
    ASSERT_EQ(animals.size(), 5u);
    const auto layouts =
        Asset<AllLevelsData>::Load("hexgame/all-levels")->levelRangeDataList.back().gridLayoutDataList;
    const TileCatalogue room = Asset<TileData>::Load("hexgame/tiles/color-room")->GetCatalogue();
    const SceneObject& boardTemplate = engine::Templates::Load("hexgame/board");
    const SpecialTileCounts& counts = boardTemplate.FindInChildren<TilemapLoader>()->Counts();
    std::vector<ivec3> bowl;
    const auto& tilemap = *boardTemplate.FindInChildren<engine::Tilemap>();
    for (int y = -2; y <= 2; ++y)
        for (int x = -2; x <= 2; ++x)
            if (tilemap.Has({x, y, 0})) bowl.emplace_back(x, y, 0);

    int wins = 0;
    for (int level = 0; level < Levels; ++level) {
        Random::Seed(level);
        BoardPlan plan(TileColorLogic::GetColors(animals), animals, room);
        if (const auto layout = level % (layouts.size() + 1); layout < layouts.size()) {
            plan.Fill(*layouts[layout], counts);
        } else {
            plan.FillRandom(bowl, counts);
        }
        PlainBoard board(plan);
        AnimalDataList deal = animals;
        Collection::AnimalDataHelper::OrderAnimalData(board.model.Tiles(), deal);
        wins += SimplePlayer(board, deal).Wins();
    }
    std::cout << "won " << wins << " of " << Levels << " levels\n";
    EXPECT_GE(wins, Levels * 95 / 100);
}

/// Whatever colours fall to the player, and however the tiles are laid out.
TEST_F(WinnableLevels, WhenTheyAreMadeByHand) {
    const TileCatalogue room = Asset<TileData>::Load("hexgame/tiles/color-room")->GetCatalogue();
    const auto levels = Asset<AllLevelsData>::Load("hexgame/all-levels");
    for (const CustomLevelData& custom : levels->levelRangeDataList.front().customLevelDataList) {
        const LevelData& level = *custom.levelData;
        int wins = 0;
        for (int seed = 0; seed < HandmadeTries; ++seed) {
            Random::Seed(seed);
            AnimalDataList animals = GetFirstAnimals();
            TileColors colors = TileColorLogic::GetColors(animals);
            Random::Shuffle(colors);
            colors.resize(std::min<std::size_t>(colors.size(), level.TryGetColorsCount(4).value_or(4)));
            std::erase_if(animals, [&](const auto& animal) {
                return std::ranges::count(colors, animal->ColorTypes.front()) == 0;
            });
            BoardPlan plan(colors, animals, room);
            plan.Fill(level);
            PlainBoard board(plan);
            Collection::AnimalDataHelper::OrderAnimalData(board.model.Tiles(), animals);
            wins += SimplePlayer(board, animals, level.requirementsType).Wins();
        }
        EXPECT_GE(wins, HandmadeTries * 95 / 100) << "level " << custom.levelNumber;
    }
}

}
