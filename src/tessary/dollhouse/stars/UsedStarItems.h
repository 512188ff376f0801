#pragma once
#include <map>
#include <string>

#include "engine/text/DateTime.h"

namespace Tessary::Dollhouse {

/// Things of the house that have given their stars. After a minute, on the player's own clock, they may give
/// some again, whether the game runs or not.
class UsedStarItems {
public:
    /// "tag;time", parted by "|".
    static constexpr std::string_view REWARD_STAR_USED_ITEM_SAVEDATA_KEY = "RewardStarUsedItems";
    static constexpr double USED_ITEM_COOLDOWN = 60;

    /// What the player has saved.
    void Load();
    bool Contains(const std::string& itemTag) const { return usedItemCooldowns.contains(itemTag); }
    void Add(const std::string& itemTag);
    /// Frees those whose time is over.
    void Update();
    void Clear();

private:
    static bool IsOver(const engine::DateTime& used);
    void Save() const;

    std::map<std::string, engine::DateTime> usedItemCooldowns;
};

}
