#include "tessary/dollhouse/stars/UsedStarItems.h"

#include <algorithm>

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/SavedDataHelper.h"
#include "tessary/shared/progress/SavedList.h"

using engine::DateTime;
using Quillory::SavedData;

namespace Tessary::Dollhouse {

namespace {
constexpr char DATA_SEPARATOR_SECONDARY = ';';
}

bool UsedStarItems::Used::HasRested() const {
    return DateTime::Now().SecondsSince(time) > USED_ITEM_COOLDOWN;
}

void UsedStarItems::Load() {
    items.clear();
    const std::string saved = SavedData::GetString(REWARD_STAR_USED_ITEM_SAVEDATA_KEY, "");
    if (saved.empty()) return;
    for (const std::string& entry : Shared::SplitSaved(saved)) {
        const auto end = entry.find(DATA_SEPARATOR_SECONDARY);
        if (end == entry.npos) continue;
        Used used{entry.substr(0, end), {}};
        Shared::SavedDataHelper::TryGetUnfixedDateTime(entry.substr(end + 1), used.time);
        if (!used.HasRested()) items.push_back(std::move(used));
    }
    std::stable_sort(items.begin(), items.end(),
                     [](const Used& a, const Used& b) { return a.time < b.time; });
    Save();
}

void UsedStarItems::Save() const {
    std::vector<std::string> entries;
    for (const Used& used : items)
        entries.push_back(used.itemTag + DATA_SEPARATOR_SECONDARY + used.time.RoundTripText());
    SavedData::SetString(REWARD_STAR_USED_ITEM_SAVEDATA_KEY, Shared::JoinSaved(entries));
}

bool UsedStarItems::Contains(std::string_view itemTag) const {
    return std::any_of(items.begin(), items.end(), [&](const Used& used) { return used.itemTag == itemTag; });
}

std::vector<std::string> UsedStarItems::All() const {
    std::vector<std::string> tags;
    for (const Used& used : items) tags.push_back(used.itemTag);
    return tags;
}

void UsedStarItems::Add(const std::string& itemTag) {
    items.push_back({itemTag, DateTime::Now()});
    Save();
}

void UsedStarItems::Clear() {
    items.clear();
    Save();
}

void UsedStarItems::Update() {
    if (items.empty() || !items.front().HasRested()) return;
    items.erase(items.begin());
    Save();
}

}
