#include <gtest/gtest.h>

#include <thread>

#include "engine/settings/Settings.h"
#include "publisher/LocalPublisher.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription {

using ZeruzevTab = ClubStage;

TEST_F(ZeruzevTab, ShowsTheSiteWhereThereIsOne) {
    struct Case {
        std::optional<SubscriptionSettings> settings;
        bool hasSite;
    };
    for (const Case& one : {Case{{}, false}, Case{SubscriptionSettings{}, false},
                            Case{SubscriptionSettings{.zeruzev_enabled = true}, true}}) {
        SubscriptionDataConfig::settings = one.settings;
        auto& tab = engine::Instantiate(engine::Templates::Load("club/Prefabs/Landscape/ZeruzevTab"), &page);
        EXPECT_EQ(Find("Web") != nullptr, one.hasSite);
        EXPECT_EQ(Find("ComingSoon") != nullptr, !one.hasSite);
        tab.DestroyNow();
    }
    SubscriptionDataConfig::settings = {};
}

TEST_F(ZeruzevTab, ShowsTheSiteOnceTheNetIsBack) {
    const LocalPublisher publisher;
    publisher.LayOverSettings();
    engine::Settings::Replace("network", "on");
    publisher.Plan("/club/api", "wrong");
    engine::SceneObject::Create("FileWrapper").Add<FileWrapper>();
    engine::SceneObject::Create("Configuration").Add<SubscriptionDataConfig>();
    engine::Instantiate(engine::Templates::Load("club/Prefabs/Landscape/ZeruzevTab"), &page);
    const auto runUntil = [](const auto& condition) {
        for (int i = 0; i < 1000 && !condition(); ++i) {
            RunFor(0.1);
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return condition();
    };
    EXPECT_TRUE(runUntil([&] { return publisher.Received("/club/api").size() > 1; })) << "it asks again";
    EXPECT_TRUE(Find("ComingSoon"));
    publisher.Plan("/club/api", "well");
    EXPECT_TRUE(runUntil([] { return Find("Web") && !Find("ComingSoon"); }));
}

TEST_F(ZeruzevTab, GivesTheRoomThatIsLeftToWhatComesSoon) {
    auto& tab = Make(R"({
        "name": "Tab", "rect": {"size": [500, 1500]},
        "ZeruzevTab": {"holder": "#", "topGroupRoot": "#Top", "infoGroupRoot": "#Info", "rootVerticalLayout": "#",
                       "bottomComingSoonImage": "#Picture", "uiWebView": "#Web", "comingSoonView": "#Top"},
        "SimpleVerticalLayout": {"spacing": 20},
        "children": [{"name": "Top", "rect": {"size": [500, 200]}}, {"name": "Info", "rect": {"size": [500, 1]}},
                     {"name": "Picture", "rect": {"size": [1, 1]}}, {"name": "Web", "rect": {"size": [1, 1]}}]
    })");
    for (const auto& [height, left] : {std::pair{1500, 1240}, std::pair{900, 800}}) {
        UI::SetHeight(tab, static_cast<float>(height));
        RunFrames(1);
        EXPECT_EQ(UI::HeightOf(*Find("Info")), left);
    }
    EXPECT_FALSE(Find("Picture"));
}

}
