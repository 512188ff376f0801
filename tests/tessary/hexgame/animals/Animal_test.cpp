#include "tessary/hexgame/animals/Animal.h"

#include <gmock/gmock.h>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/Authored.h"
#include "tessary/hexgame/animals/AnimalStage.h"

using testing::StartsWith;

namespace Tessary::HexGame {

class Animals : public AnimalStage {
protected:
    /// Lays a ring of tiles around a free cell and lets the animal hit all of them.
    void Attack(Animal& animal) {
        board->Clear();
        std::vector<Ref<Tiles::TileBase>> targets;
        for (const ivec3 cell : ring) targets.emplace_back(LayBlue(cell.x, cell.y));
        for (const auto& tile : targets) tile->Target(true);
        auto& cell = board->CreateEmptyTile(ivec3(0));
        start = engine::Time::Now();
        hits.clear();
        ends = 0;
        animal.AppearAndDamageTargetTiles(cell, targets, *board, {&root, [this] { ++ends; }});
    }
    void WatchHits() {
        board->OnColorTileDestroyed.Add(&root, [this](Tiles::OccupiedColorTile* tile) {
            hits[{tile->Cell().x, tile->Cell().y}].push_back(engine::Time::Now() - start);
        });
    }

    const std::vector<ivec3> ring{{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {-1, 1, 0}, {0, -1, 0}, {-1, -1, 0}};
    double start = 0;
    std::map<std::pair<int, int>, std::vector<double>> hits;
    int ends = 0;
};

/// The level waits for these hits.
TEST_F(Animals, EveryPowerHitsEachTileOnceAndEndsOnce) {
    using enum AnimalVfxType;
    WatchHits();
    const std::map<std::size_t, std::string> powers{{1, "Power_01"}, {2, "Power_02"}, {7, "Power_03"}};
    for (const auto& [colorCount, power] : powers) {
        for (const AnimalVfxType type : {None, Clover, Heart, Music, Star}) {
            SCOPED_TRACE(power + " " + std::string(engine::NameOf(type)));
            const auto data = std::make_shared<AnimalData>(*WithColors(colorCount));
            data->VfxType = type;
            Animal& animal = Place({data});
            Attack(animal);
            EXPECT_EQ(Playing(animal), power);
            EXPECT_TRUE(animals->IsAnyDoingDamage());
            RunFor(6);
            EXPECT_EQ(hits.size(), ring.size());
            for (const auto& [cell, times] : hits) EXPECT_EQ(times.size(), 1u) << cell.first << cell.second;
            EXPECT_EQ(ends, 1);
            EXPECT_EQ(animal.State(), Animal::AnimalState::IdleAfterPower);
            animal.ReturnToPool();
        }
    }
}

TEST_F(Animals, WithoutAnEffectItHitsAllAtOnceWhenItsPowerIsOver) {
    WatchHits();
    const auto data = std::make_shared<AnimalData>(*WithColors(1));
    data->VfxType = AnimalVfxType::None;
    Animal& animal = Place({data});
    const double length = animal.SkeletonAnimation().Duration("Power_01");
    Attack(animal);
    RunFor(length + 0.1);
    ASSERT_EQ(hits.size(), ring.size());
    for (const auto& [cell, times] : hits) EXPECT_NEAR(times.front(), length, 1 / 60.0 + 1e-4);
}

TEST_F(Animals, OneThatLeavesDuringItsMoveIsNotDisturbedInItsNextLife) {
    WatchHits();
    for (const AnimalVfxType type : {AnimalVfxType::None, AnimalVfxType::Heart}) {
        const auto data = std::make_shared<AnimalData>(*WithColors(1));
        data->VfxType = type;
        Animal& animal = Place({data});
        Attack(animal);
        RunFor(0.3);
        animals->Clear();
        EXPECT_EQ(&Place(WithColors(2)), &animal);
        animal.GoToIdleState();
        RunFor(5);
        EXPECT_EQ(animal.State(), Animal::AnimalState::Idle);
        EXPECT_EQ(ends, 0);
        EXPECT_EQ(hits.size(), ring.size()) << "what was thrown still lands";
        animals->Clear();
    }
}

// --- the pool ----------------------------------------------------------------------------------------------

TEST_F(Animals, AreUsedAgainInTheOrderInWhichTheyLeft) {
    Animal& first = Place(WithColors(1));
    Animal& second = Place(WithColors(2));
    EXPECT_EQ(animals->TryGetAnimal(WithColors(2)->FullKey()), &second);
    EXPECT_EQ(animals->TryGetAnimal("Pompkins/Nobody"), nullptr);
    animals->Clear();
    EXPECT_FALSE(first.Object().IsActive() || second.Object().IsActive());
    EXPECT_EQ(first.AnimalData(), nullptr);
    EXPECT_EQ(animals->TryGetAnimal(WithColors(2)->FullKey()), nullptr);
    EXPECT_EQ(&Place(WithColors(7)), &first);
    EXPECT_EQ(first.Object().name, "Animal_" + WithColors(7)->FullKey());
}

/// One that is stuck on its cell goes with the board.
TEST_F(Animals, WhatWasDestroyedWithItsParentIsForgotten) {
    SceneObject& row = SceneObject::Create("Row");
    Place().Object().SetParent(&row);
    Animal& waiting = Place(WithColors(2));
    waiting.Object().SetParent(&row);
    waiting.ReturnToPool();
    row.Destroy();
    EXPECT_NE(&Place(), &waiting);
    RunFrames(1);
    animals->ReactToGameOver(true);
    EXPECT_FALSE(animals->IsAnyDoingDamage());
    EXPECT_TRUE(animals->TryGetAnimal(WithColors(1)->FullKey()));
    animals->Clear();
    EXPECT_TRUE(Place().IsAlive());
}

// --- at rest -----------------------------------------------------------------------------------------------

TEST_F(Animals, ShowWhatTheyThinkOfTheLevelOnceTheyRest) {
    EnterRoom("color-room");
    Animal& resting = Place(WithColors(1));
    SendToRest(resting);
    RunFor(3);
    EXPECT_EQ(arrivals, 1);
    EXPECT_THAT(Playing(resting), StartsWith("Idle_"));
    Animal& coming = Place(WithColors(2));
    SendToRest(coming);
    RunFor(0.1);
    animals->ReactToGameOver(true);
    EXPECT_THAT(Playing(resting), StartsWith("Happy_"));
    EXPECT_THAT(Playing(coming), StartsWith("Jump"));
    RunFor(3);
    EXPECT_THAT(Playing(coming), StartsWith("Happy_"));
    animals->ReactToGameOver(false);
    EXPECT_THAT(Playing(resting), StartsWith("Idle_"));
}

TEST_F(Animals, RideOnWhatMovesBelowThem) {
    room = engine::Authored<Background>(R"({
        "SortingGroup": {}, "Background": { "sortingGroup": "#", "animalPositions": [{ "position": [2, 1], "relativeObject": "#Swing" }] },
        "children": [{ "name": "Swing", "position": [1.5, 0.5] }]
    })");
    room->SetTilemap(board->Tilemap());
    SceneObject& swing = *room->Object().Child("Swing");

    Animal& animal = Place();
    SendToRest(animal);
    RunFor(3);
    EXPECT_EQ(animal.Object().Position(), room->GetPositionOnMap(2, 1));
    swing.SetPosition({1, 1, 0});
    RunFrames(1);
    EXPECT_EQ(animal.Object().Position(), room->GetPositionOnMap(1.5f, 1.5f));
    swing.SetLocalScale(1.2f);
    RunFrames(1);
    EXPECT_EQ(animal.Object().Position(), room->GetPositionOnMap(1.2f * 1.5f, 1.5f));
    animal.GoToIdleAfterPowerState();
    swing.SetPosition({0, 0, 0});
    RunFrames(1);
    EXPECT_EQ(animal.Object().Position(), room->GetPositionOnMap(1.2f * 1.5f, 1.5f));
}

}
