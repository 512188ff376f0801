#include "tessary/dollhouse/stars/UsedStarItems.h"

#include <gmock/gmock.h>

#include "quillory/base/saved_data/SavedData.h"

using engine::DateTime;
using Quillory::SavedData;
using testing::ElementsAre;

namespace Tessary::Dollhouse {

TEST(UsedStarItems, AreFreeAfterAMinute) {
    SavedData::Init(false);
    const auto used = [](const char* tag, double secondsAgo) {
        return tag + std::string(";") + DateTime::Now().AddSeconds(-secondsAgo).RoundTripText();
    };
    const std::string recent = used("Fridge", 30);
    SavedData::SetString(UsedStarItems::REWARD_STAR_USED_ITEM_SAVEDATA_KEY, used("Slide", 90) + "|" + recent);
    UsedStarItems items;
    items.Load();
    EXPECT_THAT(items.All(), ElementsAre("Fridge"));
    EXPECT_EQ(SavedData::GetString(UsedStarItems::REWARD_STAR_USED_ITEM_SAVEDATA_KEY, ""), recent);
    items.Add("Slide");
    EXPECT_TRUE(items.Contains("Slide"));
    items.Clear();
    EXPECT_EQ(SavedData::GetString(UsedStarItems::REWARD_STAR_USED_ITEM_SAVEDATA_KEY, "-"), "");
}

}
