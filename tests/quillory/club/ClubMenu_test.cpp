#include "engine/ui/Image.h"
#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/panel/menu/PrivoMark.h"
#include "quillory/club/panel/menu/SubscriptionAudioButtonGroup.h"
#include "quillory/club/panel/menu/SubscriptionPolicyGroup.h"

namespace Quillory::Subscription::UI {

using engine::SceneObject;
using engine::vec2;

class ClubMenu : public ClubStage {
protected:
    template <class Group>
    SceneObject& Show(const char* name) {
        SceneObject& group = Make(R"({ "template": "club/menu/)" + std::string(name) + R"(" })");
        group.Get<Group>().ShouldClose = false;
        RunFor(0.6);
        return group;
    }
    static vec2 Place(const SceneObject& group) { return group.Placement().anchoredPosition; }
};

TEST_F(ClubMenu, AGroupClosesWithinAQuarterOfASecondAndTurnsBackOnItsWay) {
    SceneObject& group = Show<SubscriptionAudioButtonGroup>("audio");
    auto& audio = group.Get<SubscriptionAudioButtonGroup>();
    EXPECT_EQ(Place(group).x, 0);
    audio.ShouldClose = true;
    RunFor(0.1);
    EXPECT_FALSE(audio.IsClosed());
    audio.ShouldClose = false;
    RunFor(0.45);
    EXPECT_EQ(Place(group).x, 0);
    audio.ShouldClose = true;
    RunFor(0.3);
    EXPECT_TRUE(audio.IsClosed());
    EXPECT_FALSE(group.Child("Holder")->IsActive());
}

TEST_F(ClubMenu, TheVibrationSwitchComesWhenTheDeviceOffersIt) {
    const SceneObject& group = Show<SubscriptionAudioButtonGroup>("audio");
    const float height = HeightOf(group);
    EXPECT_EQ(Find("VibrationsButton"), nullptr);
    IndicatorManager::GetController(IndicatorType::Vibration).SetEnabled(true);
    RunFrames(2);
    EXPECT_TRUE(IsSeen("VibrationsButton"));
    EXPECT_GT(HeightOf(group), height);
}

TEST_F(ClubMenu, GroupedButtonsLieBelow) {
    SceneObject& group = Show<SubscriptionPolicyGroup>("policy");
    const SceneObject& area = *group.Child("Holder/PressArea");
    const vec2 half = group.LocalRect().size * 0.5f;
    EXPECT_EQ(group.Placement().anchorMin, vec2(0, 1));
    EXPECT_EQ(Place(group), vec2(half.x + 270, -half.y));
    EXPECT_EQ(area.Placement().anchorMin, vec2(0, 0.65f));

    SubscriptionDisplaySettings::GroupButtonsOutsideNavBar = true;
    RunFrames(1);
    EXPECT_EQ(group.Placement().anchorMin, vec2(0, 0));
    EXPECT_EQ(Place(group), vec2(half.x + 270, half.y));
    EXPECT_EQ(area.Placement().anchorMax, vec2(1, 0.35f));
    EXPECT_EQ(area.Child("Patch")->Get<engine::Image>().GetSprite(),
              Asset<engine::Sprite>::Load("club/edges/bottom"));
}

TEST_F(ClubMenu, TheSealShowsOnRequestWhereTheGameWantsIt) {
    SubscriptionDisplaySettings::PrivoCustomPositionWide = vec2(50, 20);
    SubscriptionDisplaySettings::PrivoCustomPositionNarrow = vec2(50, 20);
    SceneObject& group = Show<PrivoMarkIntro>("seal");
    EXPECT_EQ(Find("Seal"), nullptr);
    SubscriptionDisplaySettings::SetDisplayGamePrivoAssets(true);
    EXPECT_TRUE(IsSeen("Seal"));
    const vec2 half = group.LocalRect().size * 0.5f;
    EXPECT_TRUE(engine::AreSame(Place(group), vec2(half.x + 50, -half.y - 20)));
}

}
