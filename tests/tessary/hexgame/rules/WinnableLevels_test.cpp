#include <algorithm>
#include <cstdio>
#include <map>

#include "engine/drawing/Tilemap.h"
#include "tessary/collection/GameStart.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/kaps/AnimalDataHelper.h"
#include "tessary/hexgame/kaps/KapRules.h"
#include "tessary/hexgame/rules/levels/AllLevelsData.h"
#include "tessary/hexgame/rules/PlainBoard.h"

namespace Tessary::HexGame::Tiles {

using engine::Random;

namespace {

constexpr int LastLevel = 120;
/// All of these are won every time.
constexpr int EasyLevels = 10;
constexpr int Players = 30;
constexpr int FirstRefreshes = 5;
constexpr int GivesUpAfter = 20;

constexpr int PreferredColorCount = 4;
constexpr int AnimalsOnABoard = 14;
constexpr std::size_t KapsInTheTray = 4;

enum class Child {
    /// Always takes the kap and the cell that hit most.
    Simple,
    /// Drops any kap anywhere, as long as it hits something.
    Careless,
    /// Keeps away from enemies as long as there is another way, and is careless now and then.
    Shy
};

/// Plays a board until it is won or nothing helps any more. New kaps come when the game brings them.
class Game {
public:
    Game(PlainBoard& board, const AnimalDataList& animals, RequirementsType goal, Child child)
        : board(board),
          animals(animals),
          colors(TileColorLogic::GetColors(animals)),
          goal(goal),
          child(child) {}

    /// How often the kaps had to come back, `GivesUpAfter` times for a lost board.
    int CountRefreshes() {
        queue = animals;
        for (int refreshes = 0; refreshes < GivesUpAfter; ++refreshes) {
            while (PlaceKap())
                if (IsGoalReached()) return refreshes;
            queue = KapRules::GetOffer(animals, board.model.Tiles());
            if (GetChoices(queue.size()).empty()) break;
        }
        return GivesUpAfter;
    }

private:
    bool IsGoalReached() const {
        return board.model.WillAllTilesBeDestroyed() ||
               (goal == RequirementsType::TileSpawner && board.model.GetCount(TileKind::Spawner) == 0);
    }

    struct Choice {
        std::size_t kap;
        PlainTile* cell;
        TileModelList targets;
    };
    /// Among so many kaps.
    std::vector<Choice> GetChoices(std::size_t kaps) const {
        std::vector<Choice> choices;
        for (std::size_t kap = 0; kap < std::min(queue.size(), kaps); ++kap)
            for (TileModel* tile : board.model.Tiles()) {
                if (!tile->CanPlaceAnimal()) continue;
                auto targets =
                    TileTargets::GetTargetTiles(board.model.Tiles(), tile->Cell(), queue[kap]->ColorTypes);
                if (!targets.empty())
                    choices.push_back({kap, static_cast<PlainTile*>(tile), std::move(targets)});
            }
        return choices;
    }

    bool IsCareless() const {
        constexpr float SHARE = 0.2f;
        return child == Child::Careless || (child == Child::Shy && Random::Share() < SHARE);
    }
    int Worth(const Choice& choice) const {
        constexpr int FRIGHT = 100;
        const auto enemies = std::ranges::count_if(
            choice.targets, [](const TileModel* tile) { return tile->Traits().kind == TileKind::Enemy; });
        return static_cast<int>(choice.targets.size()) -
               (child == Child::Shy ? FRIGHT * static_cast<int>(enemies) : 0);
    }

    /// False when no kap can hit anything.
    bool PlaceKap() {
        std::erase_if(
            queue, [&](const auto& animal) { return !KapRules::IsNecessary(*animal, board.model.Tiles()); });
        std::vector<Choice> choices = GetChoices(KapsInTheTray);
        if (choices.empty()) choices = GetChoices(queue.size());
        if (choices.empty()) return false;
        const Choice& choice =
            IsCareless()
                ? Random::Pick(choices)
                : *std::ranges::max_element(choices, {}, [this](const Choice& each) { return Worth(each); });
        // It stays where it is stuck, until somebody hits its cell.
        if (choice.cell->CurrentLifeCount() > 0) choice.cell->animal = queue[choice.kap].Get();
        queue.erase(queue.begin() + choice.kap);

        int burstSpawners = 0;
        for (TileModel* target : choice.targets) {
            board.HitAtOnce(static_cast<PlainTile&>(*target));
            burstSpawners += target->Traits().kind == TileKind::Spawner;
            if (target->IsEmpty()) static_cast<PlainTile*>(target)->animal = nullptr;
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
    Child child;
    AnimalDataList queue;
};

struct Score {
    int tries = 0;
    int wins = 0;
    int refreshes = 0;

    void Add(bool won, int usedRefreshes) {
        ++tries;
        wins += won;
        refreshes += usedRefreshes;
    }
    void Print(const std::string& name) const {
        std::printf("%-32s won %3.0f %%, %.1f refreshes a level\n", name.c_str(), 100.0 * wins / tries,
                    static_cast<double>(refreshes) / tries);
    }
};

}

/// Players who win level after level, get animals for it and keep the refreshes that they don't need.
class WinnableLevels : public Collection::GameStart {
    struct Board {
        std::string name = "any cells";
        BoardPlan plan;
        AnimalDataList animals;
        RequirementsType goal = RequirementsType::Default;
    };

    Board Build(int number) const {
        const auto level = levels->TryGetLevelData(number);
        const auto colorCount = level ? level->TryGetColorsCount(PreferredColorCount) : std::nullopt;
        const auto [animals, colors] = AnimalDataHelper::SelectAnimalData(
            false, colorCount.value_or(PreferredColorCount), AnimalsOnABoard);
        Board board{.plan = {colors, animals, room}, .animals = animals};
        if (level) {
            board.name = level->AssetPath();
            board.goal = level->requirementsType;
            board.plan.Fill(*level);
        } else if (const auto layout = levels->TryGetGridLayoutData(number)) {
            board.name = layout->AssetPath();
            board.plan.Fill(*layout, counts);
        } else {
            board.plan.FillRandom(PaintedCells(), counts);
        }
        return board;
    }

    std::vector<ivec3> PaintedCells() const {
        std::vector<ivec3> cells;
        const auto& tilemap = *boardTemplate.FindInChildren<engine::Tilemap>();
        for (int y = -2; y <= 2; ++y)
            for (int x = -2; x <= 2; ++x)
                if (tilemap.Has({x, y, 0})) cells.emplace_back(x, y, 0);
        return cells;
    }

    const Asset<AllLevelsData> levels = Asset<AllLevelsData>::Load("hexgame/all-levels");
    const TileCatalogue room = Asset<TileData>::Load("hexgame/tiles/color-room")->GetCatalogue();
    const SceneObject& boardTemplate = engine::Templates::Load("hexgame/board");
    const SpecialTileCounts counts = boardTemplate.FindInChildren<TilemapLoader>()->Counts();

protected:
    struct Scores {
        Score easy;
        Score later;
        std::map<std::string, Score> boards;
    };

    Scores Play(Child child) {
        Start();
        Scores scores;
        std::array<int, Players> refreshes;
        refreshes.fill(FirstRefreshes);
        for (int number = 1; number <= LastLevel; ++number) {
            const auto level = levels->TryGetLevelData(number);
            const int grant = level && number > 1 ? level->refreshCount : 0;
            for (int player = 0; player < Players; ++player) {
                Random::Seed(number * Players + player);
                Board planned = Build(number);
                PlainBoard board(planned.plan);
                AnimalDataHelper::OrderAnimalData(board.model.Tiles(), planned.animals);
                const int used = Game(board, planned.animals, planned.goal, child).CountRefreshes();
                const int left = refreshes[player] + grant - used;
                refreshes[player] = std::max(left, 0);
                scores.boards[planned.name].Add(left >= 0, used);
                (number <= EasyLevels ? scores.easy : scores.later).Add(left >= 0, used);
            }
            Rewards().ClaimNextReward();
        }
        scores.easy.Print("the first " + std::to_string(EasyLevels));
        scores.later.Print("those after them");
        return scores;
    }
};

TEST_F(WinnableLevels, ByASimplePlayer) {
    const Scores scores = Play(Child::Simple);
    EXPECT_EQ(scores.easy.wins, scores.easy.tries);
    for (const auto& [board, score] : scores.boards) {
        score.Print(board);
        EXPECT_GE(score.wins * 10, score.tries * 9) << board;
    }
}

TEST_F(WinnableLevels, MostlyByAChildThatDropsKapsAnywhere) {
    const Scores scores = Play(Child::Careless);
    for (const auto& [board, score] : scores.boards) score.Print(board);
    EXPECT_GE(scores.easy.wins * 10, scores.easy.tries * 9);
    EXPECT_GE(scores.later.wins * 4, scores.later.tries * 3);
}

TEST_F(WinnableLevels, ByAChildThatKeepsAwayFromEnemies) {
    const Scores scores = Play(Child::Shy);
    for (const auto& [board, score] : scores.boards) {
        score.Print(board);
        EXPECT_GE(score.wins * 10, score.tries * 9) << board;
    }
}

}
