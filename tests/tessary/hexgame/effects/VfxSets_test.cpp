#include <set>

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/effects/ParticlesVfx.h"
#include "tessary/effects/VfxPools.h"
#include "tessary/hexgame/effects/EffectStage.h"

namespace Tessary::HexGame {

class VfxSets : public EffectStage {
protected:
    VfxSets() {
        Quillory::SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
    }
    void Play(VfxSet& set, std::vector<ivec3> targets, float duration, const TileColors& colors = {}) {
        Begin();
        set.PlayTargetingVfx(colors, std::move(targets), OnCell(), OnAll(), duration);
    }

    const std::vector<ivec3> row{{2, 0, 0}, {0, 0, 0}, {1, 0, 0}};
};

TEST_F(VfxSets, WithoutAnythingThatTravelsItHitsAfterTheMove) {
    auto& set = Authored<VfxSet>(R"({ "VfxSet": { "destroyVfx": "hexgame/effects/gust" } })");
    Play(set, row, 1.5f);
    RunFor(2);
    EXPECT_EQ(cells, row);
    ExpectTimes({1.5, 1.5, 1.5});
    EXPECT_EQ(allTime, times.back());
    EXPECT_TRUE(set.IsVfxPlaying()) << "until the last puff has gone";
    RunFor(1);
    EXPECT_FALSE(set.IsVfxPlaying());
}

TEST_F(VfxSets, DestroyEffectsAreUsedAgainOnceTheyAreFree) {
    auto& set = Authored<VfxSet>(R"({ "VfxSet": { "destroyVfx": "hexgame/effects/gust" } })");
    const auto made = [&] { return set.Object().Children().size(); };
    Play(set, row, 0);
    EXPECT_EQ(made(), 3u);
    RunFor(2);
    Play(set, row, 0);
    EXPECT_EQ(made(), 3u);
}

TEST_F(VfxSets, OverNoCellsItIsFreeAgain) {
    auto& set = Authored<VfxSet>(R"({ "VfxSet": {} })");
    Play(set, {}, 0.5f);
    RunFor(0.6);
    EXPECT_EQ(allCount, 1);
    EXPECT_FALSE(set.IsVfxPlaying());
}

TEST_F(VfxSets, StoppedParticlesDontCallBack) {
    auto& puff = engine::Instantiate(engine::Templates::Load("hexgame/effects/gust")).Get<ParticlesVfx>();
    int ended = 0;
    puff.PlayVfx({&root, [&] { ++ended; }});
    RunFor(0.1);
    puff.StopSfx();
    RunFor(2);
    EXPECT_EQ(ended, 0);
    EXPECT_FALSE(puff.IsPlaying());
    puff.PlayVfx({&root, [&] { ++ended; }});
    RunFor(2);
    EXPECT_EQ(ended, 1);
}

TEST_F(VfxSets, ARandomPowerIsAnotherOneThanTheLast) {
    auto& pool = Authored<AnimalVfxPool>(
        R"({ "AnimalVfxPool": { "animalVfxPrefabs": ["hexgame/effects/power-heart", "hexgame/effects/power-star"] } })");
    EXPECT_FALSE(pool.TryGetVfx(AnimalVfxType::None, &root));
    EXPECT_FALSE(pool.TryGetVfx(AnimalVfxType::Music, &root));
    AnimalVfxSet* heart = pool.TryGetVfx(AnimalVfxType::Heart, &root);
    AnimalVfxSet* star = pool.TryGetVfx(AnimalVfxType::Star, &root);
    ASSERT_TRUE(heart && star);
    EXPECT_EQ(pool.TryGetVfx(AnimalVfxType::Heart, &root), heart) << "it was never played";
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(pool.TryGetVfx(AnimalVfxType::Random, &root), star);
        EXPECT_EQ(pool.TryGetVfx(AnimalVfxType::Random, &root), heart);
    }
}

/// The board waits for these reports: one that is missing leaves the level standing still.
TEST_F(VfxSets, EverySetOfTheGameReportsEachCellOnceAndThenAll) {
    int found = 0;
    for (const auto& file :
         std::filesystem::directory_iterator(engine::AssetsFolder() / "templates/hexgame/effects")) {
        const std::string name = "hexgame/effects/" + file.path().stem().string();
        const SceneObject& prefab = engine::Templates::Load(name);
        if (!prefab.Find<VfxSet>()) continue;
        SCOPED_TRACE(name);
        ++found;
        auto& set = *engine::Instantiate(prefab).Find<VfxSet>();
        // One that was cut short leaves nothing behind.
        Play(set, row, 0.5f);
        RunFor(0.7);
        set.Object().SetActive(false);
        EXPECT_FALSE(set.IsVfxPlaying());
        RunFor(2);
        for (const float duration : {0.0f, 1.3f}) {
            Play(set, row, duration, {TileColorType::Blue});
            RunFor(9);
            EXPECT_EQ(std::multiset(times.begin(), times.end()).size(), 3u);
            for (const ivec3 cell : row) EXPECT_EQ(std::ranges::count(cells, cell), 1);
            EXPECT_EQ(allCount, 1);
            EXPECT_FALSE(set.IsVfxPlaying());
        }
    }
    EXPECT_GE(found, 8);
}

TEST_F(VfxSets, EveryAnimalHasAnEffectInItsOwnColours) {
    auto& set = *engine::Instantiate(engine::Templates::Load("hexgame/effects/power-music")).Find<VfxSet>();
    auto& skeleton = *set.Object().FindInChildren<engine::SkeletonRenderer>(true);
    for (const auto& animal : Collection::AnimalManager::Instance->GetAllAnimalsData()) {
        std::string name;
        for (const TileColorType color : animal->ColorTypes)
            name += (name.empty() ? "" : "-") + std::string(engine::NameOf(color));
        if (animal->ColorTypes.size() == 7) name = "All";
        Play(set, row, 0, animal->ColorTypes);
        EXPECT_EQ(skeleton.Animations().Current(0)->Name(), name) << animal->FullKey();
        RunFor(3);
    }
}

}
