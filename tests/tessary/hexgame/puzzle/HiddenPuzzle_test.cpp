#include <gmock/gmock.h>

#include <numeric>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/board/special/BoardStage.h"
#include "tessary/hexgame/puzzle/PuzzlePiece.h"
#include "tessary/hexgame/puzzle/PuzzlePieceHitParticle.h"
#include "tessary/hexgame/puzzle/PuzzlePiecesSpawner.h"
#include "tessary/hexgame/puzzle/PuzzleReveal.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"

namespace Tessary::HexGame {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsSubsetOf;
using testing::SizeIs;

class HiddenPuzzle : public Tiles::BoardStage {
protected:
    HiddenPuzzle() : spawner(Make<PuzzlePiecesSpawner>("hexgame/puzzle/spawner")) {}

    template <class T>
    static T& Make(const std::string& name) {
        return engine::Instantiate(engine::Templates::Load(name)).template Get<T>();
    }
    std::vector<Ref<PuzzlePiece>> Pieces() const {
        std::vector<Ref<PuzzlePiece>> pieces;
        for (PuzzlePiece* piece : spawner.Object().FindAllInChildren<PuzzlePiece>())
            pieces.emplace_back(piece);
        return pieces;
    }

    const std::vector<ivec3> flower{{0, 0, 0},  {1, 0, 0},  {-1, 0, 0}, {0, 1, 0},
                                    {-1, 1, 0}, {0, -1, 0}, {-1, -1, 0}};
    PuzzlePiecesSpawner& spawner;
};

TEST_F(HiddenPuzzle, PiecesLieUnderTrianglesAsLongAsThereAreAny) {
    const struct {
        std::vector<ivec3> covered;
        std::vector<int> pieceSizes;
    } boards[]{
        {{{0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {5, 0, 0}, {6, 0, 0}}, {3, 2}},
        {{{-2, 0, 0}, {-1, 0, 0}, {0, 0, 0}, {1, 0, 0}, {2, 0, 0}}, {2, 2}},
        {{{-2, 0, 0}, {2, 0, 0}}, {}},
        {{}, {}},
    };
    for (const auto& [covered, pieceSizes] : boards) {
        SCOPED_TRACE(covered.size());
        engine::Log::KeepLines();
        spawner.SpawnPuzzlePieces(covered, 3);
        EXPECT_EQ(spawner.SpawnedPiecesCount(), std::ssize(pieceSizes));
        EXPECT_THAT(engine::Log::TakeLines(),
                    ElementsAre(HasSubstr("Couldn't spawn puzzle piece. Total spawned pieces count: " +
                                          std::to_string(pieceSizes.size()) + ".")));

        const auto& cells = spawner.GetPuzzleCells();
        EXPECT_THAT(cells, IsSubsetOf(covered)) << "pieces share no cell";
        ASSERT_EQ(std::ssize(cells), std::accumulate(pieceSizes.begin(), pieceSizes.end(), 0));
        auto first = cells.begin();
        for (const int size : pieceSizes) {
            for (auto other = first + 1; other != first + size; ++other)
                EXPECT_TRUE(Tiles::HexCellsLogic::IsNearbyCell(*first, *other));
            first += size;
        }
    }
}

TEST_F(HiddenPuzzle, APieceIsFoundOnceWhenItsLastCellIsUncovered) {
    EXPECT_THAT(spawner.TryCollectPuzzlePiece(flower), SizeIs(0));
    EXPECT_FALSE(spawner.IsAllPiecesCollected());

    spawner.SpawnPuzzlePieces(flower, 2);
    const auto pieces = Pieces();
    std::vector<ivec3> uncovered = spawner.GetPuzzleCells();
    const ivec3 last = uncovered.front();
    EXPECT_TRUE(spawner.HasPuzzlePieceOnCell(last));
    uncovered.erase(uncovered.begin());
    EXPECT_THAT(spawner.TryCollectPuzzlePiece(uncovered), ElementsAre(pieces[1]));
    uncovered.push_back(last);
    EXPECT_THAT(spawner.TryCollectPuzzlePiece(uncovered), ElementsAre(pieces[0]));
    EXPECT_TRUE(spawner.IsAllPiecesCollected());
    EXPECT_THAT(spawner.TryCollectPuzzlePiece(uncovered), SizeIs(0));
}

TEST_F(HiddenPuzzle, EachRowShowsItsPartThroughItsOwnHoles) {
    auto& piece = Make<PuzzlePiece>("hexgame/puzzle/piece");
    piece.SetPuzzleCells({{0, 0, 0}, {1, 0, 0}, {0, 1, 0}});
    std::vector<int> orders;
    for (const auto* renderer : piece.Object().FindAllInChildren<engine::SpriteRenderer>()) {
        EXPECT_EQ(renderer->mask, engine::MaskTest::VisibleInside);
        orders.push_back(renderer->order);
    }
    using enum CellSortingOrderType;
    EXPECT_THAT(orders, ElementsAre(SortingOrderHelper::GetOrder(0, PuzzleMask),
                                    SortingOrderHelper::GetOrder(1, PuzzleMask)));
}

TEST_F(HiddenPuzzle, AFoundPieceGlowsBeforeItFlies) {
    spawner.SpawnPuzzlePieces(flower, 1);
    const Ref<PuzzlePieceHitParticle> particle = Pieces()[0]->InstantiateHitParticle({1, 0, 0, 1});
    Pieces()[0]->Object().SetActive(false);
    const vec3 start = particle->Object().Position();
    int arrived = 0;
    particle->Move({3, 3, 0}, 1, {.move = 0.5f, .hide = 0.1f}, {0, 100, 100}, {&root, [&] { ++arrived; }});
    RunFor(0.8);
    EXPECT_EQ(particle->Object().Position(), start);
    EXPECT_EQ(arrived, 0);
    RunFor(0.7);
    EXPECT_EQ(arrived, 1);
    RunFor(3);
    EXPECT_FALSE(particle) << "it goes by itself";
}

TEST_F(HiddenPuzzle, TheFinishedPictureIsWipedIntoViewAndGleams) {
    for (const bool shineOnly : {false, true}) {
        auto& reveal = Make<PuzzleReveal>("hexgame/puzzle/reveal");
        reveal.Init(Asset<engine::Sprite>::Load("hexgame/puzzles/sea"));
        const auto& wiped = *reveal.Object().Child("Wiped");
        const auto& whole = *reveal.Object().Child("Whole");
        int done = 0;
        reveal.PlayRevealAnimation({&root, [&] { ++done; }}, shineOnly);
        EXPECT_EQ(wiped.IsActive(), !shineOnly);
        RunFor(1.3);
        EXPECT_TRUE(whole.IsActive());
        EXPECT_FALSE(wiped.IsActive());
        EXPECT_EQ(whole.Get<engine::SpriteRenderer>().sprite->AssetPath(), "hexgame/puzzles/sea");
        EXPECT_EQ(done, 0);
        RunFor(3);
        EXPECT_EQ(done, 1);
    }
}

}
