#include <gmock/gmock.h>

#include "engine/ui/WorldLabel.h"
#include "tessary/hexgame/combo/ComboController.h"
#include "tessary/hexgame/combo/ComboEffect.h"
#include "tessary/hexgame/effects/EffectStage.h"

namespace Tessary::HexGame {

using testing::ElementsAre;

class Combos : public EffectStage {
protected:
    Combos() {
        Quillory::SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        combo =
            engine::Instantiate(engine::Templates::Load("hexgame/combo/controller")).Get<ComboController>();
        combo->OnSpawnCoins.Add(&root,
                                [this](const CoinsSpawnSettings& settings) { coins += settings.count; });
        combo->OnDamageRandomTile.Add(&root, [this](int count, vec3) { hits += count; });
    }

    Ref<ComboController> combo;
    int coins = 0;
    int hits = 0;
};

TEST_F(Combos, CountsWithoutAnEntryTakeTheSmallestOrTheLargest) {
    auto& table = Authored<ComboController>(
        R"({ "ComboController": { "comboSettingsList": [{ "comboCount": 5 }, { "comboCount": 3 }, { "comboCount": 8 }] } })");
    EXPECT_FALSE(table.CanSpawnCombo(2));
    EXPECT_FALSE(table.TrySpawnCombo({}, 2, 0));
    const std::pair<int, int> entries[]{{3, 3}, {4, 3}, {5, 5}, {7, 3}, {8, 8}, {12, 8}};
    for (const auto& [count, entry] : entries) EXPECT_EQ(table.GetComboSettings(count).comboCount, entry);

    auto& empty = root.Add<ComboController>();
    EXPECT_FALSE(empty.CanSpawnCombo(100));
}

TEST_F(Combos, TheRewardComesWithTheCheer) {
    int shown = 0;
    int hidden = 0;
    EXPECT_TRUE(combo->TrySpawnCombo({}, 5, 0.15f, {&root, [&] { ++shown; }}, {&root, [&] { ++hidden; }}));
    EXPECT_EQ(combo->Object().FindInChildren<engine::WorldLabel>()->GetText(), "连击<br>+5");
    RunFor(0.1);
    EXPECT_EQ(coins, 0);
    RunFor(0.1);
    EXPECT_EQ(coins, 2);
    EXPECT_EQ(shown, 0);
    RunFor(0.3);
    EXPECT_EQ(shown, 1);
    RunFor(1);
    EXPECT_EQ(hidden, 1);

    combo->TrySpawnCombo({}, 8, 0);
    EXPECT_EQ(hits, 2) << "without a delay at once";
    RunFor(2);
    EXPECT_EQ(combo->Object().FindAllInChildren<ComboEffect>(true).size(), 1u) << "a cheer is used again";
}

/// The level stands still as long as further hits are said to be on their way.
TEST_F(Combos, AMoveWaitsForItsFurtherHitsAndNoLonger) {
    const auto target = [this](int, vec3 place) {
        Begin();
        combo->TargetTiles(place, {{0, 0, 0}, {1, 0, 0}}, OnCell(), OnAll());
    };
    const auto token = combo->OnDamageRandomTile.Add(&root, target);
    combo->TryPrepareForComboSpawn(8);
    EXPECT_TRUE(combo->TryDamageTiles());
    combo->TrySpawnCombo({}, 8, 0.15f);
    EXPECT_TRUE(combo->IsTargeting()) << "the move must not end before the cheer";
    RunFor(0.3);
    EXPECT_THAT(combo->TargetCells(), ElementsAre(ivec3{0, 0, 0}, ivec3{1, 0, 0}));

    // Another one joins before the first has landed.
    combo->TargetTiles({}, {{2, 0, 0}}, {}, {});
    RunFor(4);
    EXPECT_EQ(cells.size(), 2u);
    EXPECT_EQ(allCount, 1);
    EXPECT_FALSE(combo->IsTargeting());
    EXPECT_THAT(combo->TargetCells(), ElementsAre());

    // Nothing is left to be hit.
    combo->OnDamageRandomTile.Remove(token);
    combo->TrySpawnCombo({}, 8, 0.15f);
    combo->TargetTiles({}, {}, OnCell(), OnAll());
    RunFor(4);
    EXPECT_FALSE(combo->IsTargeting());
}

TEST_F(Combos, ColoursRunOverTheCharactersOrAcrossEachLineAlike) {
    auto& effect = Authored<RainbowTextEffect>(
        R"({ "WorldLabel": { "text": "combo<br>+12" }, "RainbowTextEffect": { "text": "#" } })");
    auto& text = effect.Object().Get<engine::WorldLabel>();
    const engine::Gradient fromBlack{{{0, {0, 0, 0, 1}}, {1, {1, 1, 1, 1}}}};

    effect.SetSettings({RainbowTextEffectStyle::ByCharacter, fromBlack});
    const float count = static_cast<float>(text.Characters().size());
    EXPECT_NEAR(text.Characters()[2].colors[0].r, 2 / count, 1e-4);
    EXPECT_NEAR(text.Characters()[2].colors[2].r, 3 / count, 1e-4);

    effect.SetSettings({RainbowTextEffectStyle::Horizontal, fromBlack});
    const float left = text.Characters()[0].left;
    const float width = text.Characters()[4].right - left;
    for (const auto& character : text.Characters()) {
        EXPECT_NEAR(character.colors[1].r, (character.left - left) / width, 1e-4);
        EXPECT_NEAR(character.colors[3].r, (character.right - left) / width, 1e-4);
    }

    // Whatever arranges the text anew takes the colours away.
    text.SetText("+1");
    effect.Object().SetLocalScale(2);
    RunFrames(1);
    EXPECT_LT(text.Characters()[0].colors[0].r, 0.1f);
}

}
