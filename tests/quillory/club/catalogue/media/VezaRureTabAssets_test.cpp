#include "quillory/club/config/VezaRureTabAssets.h"
#include "quillory/club/catalogue/Banners.h"

#include <gtest/gtest.h>

#include "engine/authored/Record.h"
#include "quillory/club/catalogue/media/MediaFileName.h"

namespace Quillory::Subscription {

TEST(HomeTabBanner, MembersSeeTheirOwnWhereThereIsOne) {
    struct Case {
        const char* json;
        bool isImage;
        std::string link;
    };
    for (const Case& one : {
             Case{R"({"default_asset": "a", "default_type": "image", "default_url": "d"})", true, "d"},
             Case{R"({"default_type": "Image", "default_url": "d", "subscribed_url": "s"})", false, "s"},
             Case{R"({"default_type": "image", "default_url": "d", "subscribed_asset": "b",
                      "subscribed_type": "video"})",
                  false, "d"},
             Case{"{}", false, ""},
         }) {
        const auto banner = engine::ReadRecord<VezaRureTabVisualAsset>(one.json);
        EXPECT_EQ(banner.IsImage(true), one.isImage) << one.json;
        EXPECT_EQ(banner.GetClickURL(true), one.link) << one.json;
        EXPECT_FALSE(Banners::IsLoading(banner));
    }
}

TEST(MediaFileName, TellsVersionsApart) {
    struct Case {
        const char* name;
        int version;
        const char* base;
    };
    for (const Case& one :
         {Case{"games_media_12.zip", 12, "games_media_.zip"}, Case{"games_media", -1, "games_media"},
          Case{"top_banner_3.png", 3, "top_banner_.png"}, Case{"a_-1_b_2", 2, "a_-1_b_"},
          Case{"7_99999999999", 7, "_99999999999"}, Case{"", -1, ""}}) {
        EXPECT_EQ(GetFileVersion(one.name), one.version) << one.name;
        EXPECT_EQ(GetVersionlessName(one.name), one.base) << one.name;
    }
    EXPECT_EQ(GetFileNameFromLink("https://a.example/media/games_1.zip?key=a/b"), "games_1.zip");
    for (const char* link :
         {"", "games_1.zip", "https://a.example", "https://a.example/", "https://a.example/x/.."})
        EXPECT_EQ(GetFileNameFromLink(link), "") << link;
}

}
