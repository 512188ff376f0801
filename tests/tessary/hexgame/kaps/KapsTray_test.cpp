#include "engine/time/Random.h"
#include "tessary/collection/UsedKapsData.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/kaps/TrayStage.h"
#include "tessary/shared/ui/buttons/ClickableButton.h"

using engine::Random;

namespace Tessary::HexGame {

class KapsTray : public TrayStage {
protected:
    vec2 Arrow(const char* name) const { return OnScreen(*tray->Object().Child(name)); }
    void HoldArrow(const char* name, int frames) {
        Press(Arrow(name));
        RunFrames(frames);
        Release();
        RunFor(0.5);
    }
    Tiles::EmptyTileBase* FreeCell() const {
        const auto cells = board.GetAvailableEmptyTiles();
        return cells.empty() ? nullptr : Random::Pick(cells).Get();
    }
    /// Once round the ring, by one slot after the other.
    Animals Ring() {
        Animals ring;
        const Asset<Collection::AnimalData> first = Shown().front();
        do {
            ring.push_back(Shown().front());
            HoldArrow("Up", 1);
        } while (Shown().front() != first && ring.size() < 100);
        return ring;
    }
};

TEST_F(KapsTray, AReturnedKapPushesTheLastOneBackIntoTheQueue) {
    StartLevel(6);
    EXPECT_EQ(Shown(), Level({0, 1, 2, 3}));
    Grab(1);
    ASSERT_TRUE(tray->IsDragging());
    EXPECT_EQ(Shown(), Level({0, 2, 3, 4}));
    MoveTo({500, 20});
    Release();
    EXPECT_FALSE(tray->IsDragging());
    RunFor(0.5);
    EXPECT_EQ(Shown(), Level({0, 1, 2, 3}));
    EXPECT_EQ(Ring(), Level({0, 1, 2, 3, 4, 5}));
}

TEST_F(KapsTray, SwitchedOffTakesTheKapOutOfTheHand) {
    StartLevel(6);
    Grab(0);
    MoveTo({500, 300});
    tray->DisableInteraction();
    EXPECT_FALSE(tray->IsDragging());
    EXPECT_EQ(Shown(), Level({0, 1, 2, 3}));
    Release();
    EXPECT_TRUE(placed.empty());
    RunFor(0.5);
    Grab(0);
    EXPECT_FALSE(tray->IsDragging()) << "it is one of the others again";
    Release();
    tray->EnableInteraction();
    Grab(0);
    EXPECT_TRUE(tray->IsDragging());
}

TEST_F(KapsTray, AForgottenFingerLosesItsKap) {
    StartLevel(6);
    Grab(2);
    MoveTo({500, 300});
    Quillory::TouchControls::Instance->SetTouchEnabled(false);
    RunFrames(3);
    EXPECT_FALSE(tray->IsDragging());
    EXPECT_EQ(Shown(), Level({0, 1, 2, 3}));
}

TEST_F(KapsTray, TwoFingersCarryOneKap) {
    StartLevel(6);
    Touches::Press(0, OnScreen(tray->SpawnedKaps()[0]->Object()));
    Touches::Press(1, OnScreen(tray->SpawnedKaps()[2]->Object()));
    RunFrames(6);
    EXPECT_EQ(Shown(), Level({1, 2, 3, 4}));
    Release(1);
    Release(0);
    RunFor(0.5);
    EXPECT_EQ(Ring(), Level({0, 1, 2, 3, 4, 5}));
}

TEST_F(KapsTray, AShortPressSlidesByOneSlotAndALongOneByMore) {
    StartLevel(7);
    HoldArrow("Up", 2);
    EXPECT_EQ(Shown(), Level({1, 2, 3, 4}));
    HoldArrow("Down", 2);
    EXPECT_EQ(Shown(), Level({0, 1, 2, 3}));
    HoldArrow("Down", 2);
    EXPECT_EQ(Shown(), Level({6, 0, 1, 2}));
    HoldArrow("Up", 90);
    EXPECT_NE(Shown(), Level({6, 0, 1, 2}));
    EXPECT_NE(Shown(), Level({0, 1, 2, 3}));
    EXPECT_EQ(Ring().size(), 7u);
}

TEST_F(KapsTray, GoesWithAFingerThatMovesUpOnAKap) {
    StartLevel(6);
    const vec2 start = OnScreen(tray->SpawnedKaps()[2]->Object());
    const vec2 slot = OnScreen(tray->SpawnedKaps()[1]->Object()) - start;
    Press(start);
    for (int step = 1; step <= 8; ++step) MoveTo(start + slot * (static_cast<float>(step) / 8));
    EXPECT_FALSE(tray->IsDragging());
    Release();
    RunFor(0.5);
    EXPECT_EQ(Shown(), Level({1, 2, 3, 4}));
}

TEST_F(KapsTray, OffersWhatCanHitSomething) {
    StartLevel(8);
    const auto hits = [](const Collection::AnimalData& animal,
                         const Tiles::TileList<Tiles::TileBase>& tiles) {
        return std::ranges::any_of(tiles, [&](const auto& tile) {
            return std::ranges::any_of(animal.ColorTypes,
                                       [&](auto color) { return tile->CanBeTargeted(color); });
        });
    };
    Tiles::TileList<Tiles::TileBase> left;
    for (const auto& tile : board.GetAllTiles())
        if (tile->CanBeTargeted(level[1]->ColorTypes[0])) left.push_back(tile);
    ASSERT_FALSE(left.empty());
    tray->RemoveUnnecessaryKaps(left);
    for (const auto& animal : level) EXPECT_EQ(tray->HasAnimalData(*animal), hits(*animal, left));

    tray->RemoveUnnecessaryKaps({});
    EXPECT_FALSE(tray->HasKaps());
    tray->RespawnKaps(board.GetAllTiles());
    RunFor(0.5);
    EXPECT_EQ(Shown(), Level({0, 1, 2, 3}));
    tray->RespawnKaps(board.GetAllTiles(), Level({5, 6}));
    EXPECT_EQ(Shown(), Level({5, 6}));
}

TEST_F(KapsTray, OnlyAPlacedAnimalCountsAsUsed) {
    StartLevel(6);
    // The kap of the first animal scrolls out and comes again as another's.
    HoldArrow("Up", 2);
    HoldArrow("Up", 2);
    for (int i = 0; i < 4; ++i) {
        Grab(0);
        MoveTo(FingerOver(*FreeCell()));
        RunFor(0.2);
        Release();
        RunFor(0.5);
    }
    EXPECT_EQ(placed.size(), 4u);
    EXPECT_EQ(draggedCount, 4);
    for (const auto& animal : level)
        EXPECT_EQ(Collection::UsedKapsData::IsUsed(animal->FullKey()),
                  std::ranges::count(placed, animal) > 0);
}

/// Whatever fingers do, each animal of the level is offered once until it was placed.
TEST_F(KapsTray, LosesNoAnimal) {
    std::size_t placedInAll = 0;
    for (int seed = 1; seed <= 6; ++seed) {
        Random::Seed(static_cast<std::uint64_t>(seed));
        placed.clear();
        StartLevel(static_cast<std::size_t>(Random::Int(5, 12)));
        const auto finger = [] { return Random::Int(0, 2); };
        const auto onTray = [] { return vec2(Random::Float(1130, 1270), Random::Float(10, 710)); };
        const std::vector<std::function<void()>> doings{
            [&] { Press(onTray(), finger()); },
            [&] { Press(onTray(), finger()); },
            [&] { MoveTo(onTray(), finger()); },
            [&] { MoveTo(FingerOver(*FreeCell()), finger()); },
            [&] { MoveTo(FingerOver(*FreeCell()), finger()); },
            [&] { MoveTo({600, 10}, finger()); },
            [&] { RunFrames(Random::Int(1, 20)); },
            [&] { RunFrames(Random::Int(1, 20)); },
            [&] { Release(finger()); },
            [&] {
                MoveTo(FingerOver(*FreeCell()), 0);
                RunFrames(12);
                Release(0);
            },
            [&] {
                if (Random::Chance(0.5f)) tray->EnableInteraction(Random::Chance(0.6f));
            },
            [&] {
                if (Random::Chance(0.2f)) Quillory::TouchControls::Instance->ClearActiveTouches();
            },
            [&] { engine::Window::Resize({Random::Chance(0.1f) ? 960 : 1280, 720}); },
        };
        for (int i = 0; i < 400; ++i) Random::Pick(doings)();

        for (int finger : {0, 1}) Touches::Release(finger);
        engine::Window::Resize({1280, 720});
        RunFor(1);
        EXPECT_FALSE(tray->IsDragging());
        tray->EnableInteraction();
        for (const auto& animal : level)
            EXPECT_EQ(tray->HasAnimalData(*animal), std::ranges::count(placed, animal) == 0) << seed;
        placedInAll += placed.size();
        const std::size_t left = level.size() - placed.size();
        if (left > 4) EXPECT_EQ(Ring().size(), left) << seed;
        for (const auto& kap : tray->SpawnedKaps())
            EXPECT_TRUE(engine::AreSame(kap->Object().Position(), kap->Target()->Position())) << seed;
    }
    EXPECT_GT(placedInAll, 5u);
}

}
