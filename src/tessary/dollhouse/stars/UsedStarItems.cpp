#include "tessary/dollhouse/stars/UsedStarItems.h"

#include <sstream>

#include "quillory/base/saved_data/Saved.h"

using engine::DateTime;

namespace Tessary::Dollhouse {

namespace {
Quillory::Saved<std::string> savedItems{std::string(UsedStarItems::REWARD_STAR_USED_ITEM_SAVEDATA_KEY)};
}

bool UsedStarItems::IsOver(const DateTime& used) {
    const double seconds = DateTime::Now().SecondsSince(used);
    // A clock that was set back would hold them for ever.
    return seconds > USED_ITEM_COOLDOWN || seconds < 0;
}

void UsedStarItems::Load() {
    std::istringstream saved(savedItems.Get());
    usedItemCooldowns.clear();
    for (std::string entry; std::getline(saved, entry, '|');) {
        const auto end = entry.find(';');
        if (end == entry.npos) continue;
        const auto used = DateTime::FromRoundTrip(std::string_view(entry).substr(end + 1));
        if (used && !IsOver(*used)) usedItemCooldowns.emplace(entry.substr(0, end), *used);
    }
    if (!saved.str().empty()) Save();
}

void UsedStarItems::Save() const {
    std::string text;
    for (const auto& [itemTag, used] : usedItemCooldowns) {
        if (!text.empty()) text += '|';
        text += itemTag + ';' + used.RoundTripText();
    }
    savedItems = text;
}

void UsedStarItems::Add(const std::string& itemTag) {
    usedItemCooldowns.insert_or_assign(itemTag, DateTime::Now());
    Save();
}

void UsedStarItems::Update() {
    if (std::erase_if(usedItemCooldowns, [](const auto& item) { return IsOver(item.second); }) > 0) Save();
}

void UsedStarItems::Clear() {
    usedItemCooldowns.clear();
    Save();
}

}
