#include "tessary/shared/world/BoosterData.h"

#include <algorithm>

#include "engine/drawing/Sprite.h"
#include "engine/text/Placeholders.h"
#include "engine/time/Random.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/HexGameData.h"

namespace Tessary {

using Quillory::SavedData;
using Shared::HexGameData;

namespace {
const engine::RegisteredData<BoosterData> registered{"BoosterData"};
const engine::RegisteredData<AllBoostersData> registeredAll{"AllBoostersData"};
}

// --- one kind ----------------------------------------------------------------------------------------------

void BoosterData::Fields(engine::FieldVisitor& field) {
    field("boosterType", boosterType);
    field("icon", icon);
    field("levelNumberToUnlockFrom", levelNumberToUnlockFrom);
}

std::string BoosterData::GetSavedDataKey(Tessary::BoosterType boosterType) {
    return engine::FillIn("BoosterCount_{0}", {engine::NameOf(boosterType)});
}

int BoosterData::GetCount() const {
    return AllBoostersData::GetBoosterCount(boosterType);
}

void BoosterData::SaveCount(int count) const {
    SavedData::SetInt(GetSavedDataKey(boosterType), count);
}

// --- all kinds ---------------------------------------------------------------------------------------------

void AllBoostersData::Fields(engine::FieldVisitor& field) {
    field("boosterDataList", boosterDataList);
}

const BoosterData* AllBoostersData::GetBoosterData(Tessary::BoosterType boosterType) const {
    const auto found = std::ranges::find_if(
        boosterDataList, [&](const auto& data) { return data->BoosterType() == boosterType; });
    return found == boosterDataList.end() ? nullptr : found->Get();
}

std::vector<Asset<BoosterData>> AllBoostersData::GetUnlockedBoostersData() const {
    std::vector<Asset<BoosterData>> unlocked = boosterDataList;
    std::erase_if(unlocked, [level = HexGameData::GetCurrentLevelNumber()](const auto& data) {
        return !data->IsUnlocked(level);
    });
    return unlocked;
}

const BoosterData* AllBoostersData::TryGetUnlockedBooster(Tessary::BoosterType boosterType) const {
    const BoosterData* data = GetBoosterData(boosterType);
    return data && data->IsUnlocked(HexGameData::GetCurrentLevelNumber()) ? data : nullptr;
}

const BoosterData* AllBoostersData::TryGetRandomUnlockedBooster() const {
    const auto unlocked = GetUnlockedBoostersData();
    return unlocked.empty() ? nullptr : engine::Random::Pick(unlocked).Get();
}

int AllBoostersData::GetBoosterCount(Tessary::BoosterType boosterType) {
    return SavedData::GetInt(BoosterData::GetSavedDataKey(boosterType), 0);
}

void AllBoostersData::AddBooster(Tessary::BoosterType boosterType, int count) {
    SavedData::SetInt(BoosterData::GetSavedDataKey(boosterType), GetBoosterCount(boosterType) + count);
}

}
