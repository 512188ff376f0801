#include "tessary/hexgame/rules/levels/AllLevelsData.h"

#include <algorithm>

namespace Tessary::HexGame::Tiles {

namespace {

const engine::RegisteredData<AllLevelsData> registeredLevels{"AllLevelsData"};
const engine::RegisteredData<GridLayoutDataList> registeredLayoutList{"GridLayoutDataList"};
const engine::RegisteredData<LevelDataList> registeredLevelList{"LevelDataList"};

}

void CustomLevelData::Fields(engine::FieldVisitor& field) {
    field("levelNumber", levelNumber);
    field("levelData", levelData);
}

Asset<LevelData> LevelRangeData::TryGetLevelData(int levelNumber) const {
    const auto level = std::ranges::find(customLevelDataList, levelNumber, &CustomLevelData::levelNumber);
    return level == customLevelDataList.end() ? nullptr : level->levelData;
}

Asset<LevelData> LevelRangeData::TryGetRandomLevelData() const {
    return customLevelDataList.empty() ? nullptr : engine::Random::Pick(customLevelDataList).levelData;
}

Asset<GridLayoutData> LevelRangeData::TryGetGridLayoutData() const {
    return gridLayoutDataList.empty() ? nullptr : engine::Random::Pick(gridLayoutDataList);
}

void LevelRangeData::Fields(engine::FieldVisitor& field) {
    field("maxLevelNumber", maxLevelNumber);
    field("gridLayoutDataList", gridLayoutDataList);
    field("customLevelDataList", customLevelDataList);
}

const LevelRangeData* AllLevelsData::TryGetLevelRangeData(int levelNumber) const {
    for (const LevelRangeData& range : levelRangeDataList)
        if (levelNumber <= range.maxLevelNumber) return &range;
    return levelRangeDataList.empty() ? nullptr : &levelRangeDataList.back();
}

Asset<LevelData> AllLevelsData::TryGetLevelData(int levelNumber) const {
    const LevelRangeData* range = TryGetLevelRangeData(levelNumber);
    return range ? range->TryGetLevelData(levelNumber) : nullptr;
}

Asset<LevelData> AllLevelsData::TryGetRandomLevelData(int levelNumber) const {
    const LevelRangeData* range = TryGetLevelRangeData(levelNumber);
    return range ? range->TryGetRandomLevelData() : nullptr;
}

Asset<GridLayoutData> AllLevelsData::TryGetGridLayoutData(int levelNumber) const {
    const LevelRangeData* range = TryGetLevelRangeData(levelNumber);
    return range ? range->TryGetGridLayoutData() : nullptr;
}

void AllLevelsData::Fields(engine::FieldVisitor& field) {
    field("levelRangeDataList", levelRangeDataList);
}

}
