#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/DateTime.h"

namespace Tessary::Dollhouse {

/// Things in the house that have given their stars, by their tags. After a minute they can again. They are
/// saved with every change.
class UsedStarItems {
public:
    /// "tag;time|tag;time"
    static constexpr std::string_view REWARD_STAR_USED_ITEM_SAVEDATA_KEY = "RewardStarUsedItems";
    static constexpr double USED_ITEM_COOLDOWN = 60;

    void Load();
    bool Contains(std::string_view itemTag) const;
    std::vector<std::string> All() const;
    void Add(const std::string& itemTag);
    void Clear();
    /// Frees those whose time has come.
    void Update();

private:
    struct Used {
        std::string itemTag;
        engine::DateTime time;

        bool HasRested() const;
    };
    void Save() const;

    /// The one that was used first is free first.
    std::vector<Used> items;
};

}
