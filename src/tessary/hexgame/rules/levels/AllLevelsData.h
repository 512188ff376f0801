#pragma once
#include "engine/time/Random.h"
#include "tessary/hexgame/rules/levels/LevelData.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame::Tiles {

struct CustomLevelData {
    int levelNumber = 0;
    Asset<LevelData> levelData;

    void Fields(engine::FieldVisitor& field);
};

/// Levels up to a number, and what they are made of when they have no level of their own.
struct LevelRangeData {
    /// The last of the range.
    int maxLevelNumber = 0;
    std::vector<Asset<GridLayoutData>> gridLayoutDataList;
    std::vector<CustomLevelData> customLevelDataList;

    /// Each answers nothing when the range has none.
    Asset<LevelData> TryGetLevelData(int levelNumber) const;
    Asset<LevelData> TryGetRandomLevelData() const;
    Asset<GridLayoutData> TryGetGridLayoutData() const;

    void Fields(engine::FieldVisitor& field);
};

/// From the number of a level to what it is made of.
class AllLevelsData : public engine::DataAsset {
public:
    /// Ascending by their last level; the last range goes on for ever.
    std::vector<LevelRangeData> levelRangeDataList;

    /// Nothing without ranges.
    const LevelRangeData* TryGetLevelRangeData(int levelNumber) const;
    Asset<LevelData> TryGetLevelData(int levelNumber) const;
    Asset<LevelData> TryGetRandomLevelData(int levelNumber) const;
    Asset<GridLayoutData> TryGetGridLayoutData(int levelNumber) const;

    void Fields(engine::FieldVisitor& field) override;
};

/// A flat list to pick from.
template <class T>
class DataListBase : public engine::DataAsset {
public:
    std::vector<Asset<T>> dataList;

    /// Of a list that is not empty.
    const Asset<T>& GetRandom() const { return engine::Random::Pick(dataList); }

    void Fields(engine::FieldVisitor& field) override { field("dataList", dataList); }
};
class GridLayoutDataList : public DataListBase<GridLayoutData> {};
class LevelDataList : public DataListBase<LevelData> {};

}
