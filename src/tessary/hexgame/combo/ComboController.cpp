#include "tessary/hexgame/combo/ComboController.h"

#include <algorithm>

#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/effects/VfxPools.h"
#include "tessary/hexgame/combo/ComboEffect.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<ComboController> registered{"ComboController"};
}

void ComboSettings::Fields(engine::FieldVisitor& field) {
    field("name", name);
    field("comboCount", comboCount);
    field("scaleMultiplier", scaleMultiplier);
    field("textEffectSettings", textEffectSettings);
    field("tilesToDamageCount", tilesToDamageCount);
    field("coinCountToAdd", coinCountToAdd);
}

void ComboController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("comboEffectPrefab", comboEffectPrefab);
    field("comboEffectOffsetXMinMax", comboEffectOffsetXMinMax);
    field("comboEffectOffsetYMinMax", comboEffectOffsetYMinMax);
    field("vfxSetPool", vfxSetPool);
    field("comboSettingsList", comboSettingsList);
    field("comboSfx", comboSfx);
}

// --- the table ---------------------------------------------------------------------------------------------

void ComboController::OnWake() {
    Init();
}

void ComboController::Init() {
    if (std::exchange(isInitialized, true) || comboSettingsList.empty()) return;
    const auto [min, max] = std::ranges::minmax(comboSettingsList, {}, &ComboSettings::comboCount);
    minComboCount = min.comboCount;
    maxComboCount = max.comboCount;
}

bool ComboController::CanSpawnCombo(int count) {
    Init();
    return minComboCount >= 0 && count >= minComboCount;
}

const ComboSettings& ComboController::GetComboSettings(int count) {
    Init();
    const auto find = [this](int wanted) {
        return std::ranges::find(comboSettingsList, wanted, &ComboSettings::comboCount);
    };
    const auto found = find(std::min(count, maxComboCount));
    return found != comboSettingsList.end() ? *found : *find(minComboCount);
}

// --- a combo -----------------------------------------------------------------------------------------------

void ComboController::TryPrepareForComboSpawn(int count) {
    tryDamageTiles = CanSpawnCombo(count) && GetComboSettings(count).tilesToDamageCount > 0;
}

bool ComboController::TrySpawnCombo(ivec3 cell, int count, float delay, Action onComboShown,
                                    Action onComboHidden) {
    if (!CanSpawnCombo(count)) return false;
    const float x = GetRandom(comboEffectOffsetXMinMax);
    const float y = GetRandom(comboEffectOffsetYMinMax);
    const ComboSettings& settings = GetComboSettings(count);

    ComboEffect& effect = comboEffectsPool.Take(*comboEffectPrefab, &Object());
    const vec3 place = TilemapHelper::GetCellWorldPosition(cell) + vec3(x, y, 0);
    effect.Object().SetPosition(place);
    effect.Object().SetLocalAngles({0, 0, GetTextRotation(x)});
    effect.SetSortingOrder(SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Combo));
    const auto putBack = [onComboHidden, hidden = Ref<ComboEffect>(effect)] {
        onComboHidden();
        hidden->Object().SetActive(false);
    };
    effect.ShowCombo(count, settings, delay, std::move(onComboShown), {this, putBack});

    // The move lasts until its further hits have landed, and they are on their way from now on.
    ++targetingCount;
    const auto reward = [this, cell, place, settings] {
        --targetingCount;
        Reward(cell, settings, place);
    };
    if (delay > 0) {
        engine::After(this, delay, reward);
    } else {
        reward();
    }
    return true;
}

void ComboController::Reward(ivec3 cell, const ComboSettings& settings, vec3 textPosition) {
    Shared::AudioController::PlayOnce(comboSfx);
    if (settings.coinCountToAdd > 0)
        OnSpawnCoins({settings.coinCountToAdd, textPosition, cell, settings.scaleMultiplier});
    if (settings.tilesToDamageCount > 0) OnDamageRandomTile(settings.tilesToDamageCount, textPosition);
}

// --- its further hits --------------------------------------------------------------------------------------

void ComboController::TargetTiles(vec3 pos, std::vector<ivec3> cells, engine::Callback<ivec3> onCellTargeted,
                                  Action onAllCellsTargeted) {
    ++targetingCount;
    targetCells = cells;
    const Action finish{this, &ComboController::OnAllCellsTargeted, std::move(onAllCellsTargeted)};
    if (VfxSet* vfx = vfxSetPool ? vfxSetPool->TryGetVfx() : nullptr) {
        vfx->Object().SetPosition(pos);
        vfx->PlayTargetingVfx({}, std::move(cells), std::move(onCellTargeted), finish, 0);
        return;
    }
    for (const ivec3 cell : cells) onCellTargeted(cell);
    finish();
}

void ComboController::OnAllCellsTargeted(Action callback) {
    // First, since the move must go on whatever becomes of the callback.
    if (--targetingCount == 0) targetCells.clear();
    callback();
}

// --- chance ------------------------------------------------------------------------------------------------

float ComboController::GetRandom(float min, float max) {
    return engine::Random::Float(min, max);
}

float ComboController::GetTextRotation(float xOffset) {
    if (xOffset > 0) return GetRandom(MIN_TEXT_ANGLE, 0);
    if (xOffset < 0) return GetRandom(0, MAX_TEXT_ANGLE);
    return 0;
}

}
