#pragma once
#include "engine/maths/Maths.h"
#include "engine/objects/Pool.h"
#include "tessary/hexgame/combo/ComboEffect.h"
#include "tessary/hexgame/combo/HexGameCoinsSpawner.h"
#include "tessary/hexgame/combo/RainbowTextEffect.h"

namespace engine {
class AudioClip;
}

namespace Tessary {
class VfxSetPool;
}

namespace Tessary::HexGame {

using engine::ivec3;

/// What a move brings that hits so many tiles.
struct ComboSettings {
    std::string name;
    int comboCount = 0;
    /// Of the text, and of the force with which coins leave it.
    float scaleMultiplier = 1;
    RainbowTextEffectSettings textEffectSettings;
    /// Further hits on random tiles.
    int tilesToDamageCount = 0;
    int coinCountToAdd = 0;

    void Fields(engine::FieldVisitor& field);
};

/// Cheers when one move hits many tiles, and rewards it with coins and further hits.
class ComboController : public Component {
public:
    static constexpr float MIN_TEXT_ANGLE = -15;
    static constexpr float MAX_TEXT_ANGLE = 15;

    /// So many further tiles are to be hit from this place in the world.
    Event<int, vec3> OnDamageRandomTile;
    Event<CoinsSpawnSettings> OnSpawnCoins;

    /// Once; it happens by itself when the controller is first needed.
    void Init();
    bool CanSpawnCombo(int count);
    /// A count between two entries takes the smallest one.
    const ComboSettings& GetComboSettings(int count);

    /// Before a move's hits land.
    void TryPrepareForComboSpawn(int count);
    /// That move will bring further hits.
    bool TryDamageTiles() const { return tryDamageTiles; }
    /// False, and nothing is called, when so few tiles are no combo.
    bool TrySpawnCombo(ivec3 cell, int count, float delay, Action onComboShown = {},
                       Action onComboHidden = {});

    /// Carries the further hits to their cells.
    void TargetTiles(vec3 pos, std::vector<ivec3> cells, engine::Callback<ivec3> onCellTargeted,
                     Action onAllCellsTargeted);
    /// Some of them have not arrived.
    bool IsTargeting() const { return targetingCount > 0; }
    /// Theirs.
    const std::vector<ivec3>& TargetCells() const { return targetCells; }

    /// Uniform between the two.
    static float GetRandom(vec2 minMax) { return GetRandom(minMax.x, minMax.y); }
    static float GetRandom(float min, float max);
    /// Degrees: a text beside its cell leans away from it.
    static float GetTextRotation(float xOffset);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Reward(ivec3 cell, const ComboSettings& settings, vec3 textPosition);
    void OnAllCellsTargeted(Action callback);

    Ref<ComboEffect> comboEffectPrefab;
    /// From the cell's centre.
    vec2 comboEffectOffsetXMinMax{0};
    vec2 comboEffectOffsetYMinMax{0};
    Ref<VfxSetPool> vfxSetPool;
    std::vector<ComboSettings> comboSettingsList;
    Asset<engine::AudioClip> comboSfx;

    bool isInitialized = false;
    engine::Pool<ComboEffect> comboEffectsPool;
    /// -1 while there are no combos.
    int minComboCount = -1;
    int maxComboCount = -1;
    bool tryDamageTiles = false;
    int targetingCount = 0;
    std::vector<ivec3> targetCells;
};

}
