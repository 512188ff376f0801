#pragma once
#include "engine/objects/authored/DataAsset.h"
#include "tessary/shared/world/BoosterType.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
}

namespace Tessary {

/// One kind of booster: how it looks, from which level on it is there, and how many the player owns.
class BoosterData : public engine::DataAsset {
public:
    Tessary::BoosterType BoosterType() const { return boosterType; }
    const Asset<engine::Sprite>& Icon() const { return icon; }
    int LevelNumberToUnlockFrom() const { return levelNumberToUnlockFrom; }
    bool IsUnlocked(int levelNumber) const { return levelNumber >= levelNumberToUnlockFrom; }

    int GetCount() const;
    void SaveCount(int count) const;
    static std::string GetSavedDataKey(Tessary::BoosterType boosterType);

    void Fields(engine::FieldVisitor& field) override;

private:
    Tessary::BoosterType boosterType = Tessary::BoosterType::MagicWand;
    Asset<engine::Sprite> icon;
    int levelNumberToUnlockFrom = 0;
};

/// All kinds. Unlocked are those of the level that the player is to play next.
class AllBoostersData : public engine::DataAsset {
public:
    /// Nothing for a kind that is not listed, here and below.
    const BoosterData* GetBoosterData(Tessary::BoosterType boosterType) const;
    std::vector<Asset<BoosterData>> GetUnlockedBoostersData() const;
    const BoosterData* TryGetUnlockedBooster(Tessary::BoosterType boosterType) const;
    /// Every unlocked kind is equally likely.
    const BoosterData* TryGetRandomUnlockedBooster() const;

    static int GetBoosterCount(Tessary::BoosterType boosterType);
    static void AddBooster(Tessary::BoosterType boosterType, int count);

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<Asset<BoosterData>> boosterDataList;
};

}
