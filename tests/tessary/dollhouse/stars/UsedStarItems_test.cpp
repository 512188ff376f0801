#include "tessary/dollhouse/stars/UsedStarItems.h"

#include <gtest/gtest.h>

#include "quillory/base/saved_data/SavedData.h"

using engine::DateTime;
using Quillory::SavedData;

namespace Tessary::Dollhouse {

TEST(UsedStarItems, GiveStarsAgainAfterAMinuteThoughTheGameHadEnded) {
    SavedData::Init(false);
    const auto entry = [](const char* tag, double secondsAgo) {
        return tag + (";" + DateTime::Now().AddSeconds(-secondsAgo).RoundTripText());
    };
    const std::string fresh = entry("toaster", 30);
    SavedData::SetString(UsedStarItems::REWARD_STAR_USED_ITEM_SAVEDATA_KEY,
                         fresh + "|" + entry("fridge", 90) + "|damaged|" + entry("from tomorrow", -86400));

    UsedStarItems items;
    items.Load();
    EXPECT_TRUE(items.Contains("toaster"));
    EXPECT_FALSE(items.Contains("fridge"));
    EXPECT_FALSE(items.Contains("from tomorrow")) << "the clock was set back";
    EXPECT_EQ(SavedData::GetString(UsedStarItems::REWARD_STAR_USED_ITEM_SAVEDATA_KEY, ""), fresh);
}

}
