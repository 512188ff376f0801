#include "engine/drawing/DrawList.h"
#include "engine/ui/GraphicModifier.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/panel/bar/BaseNavigationBar.h"
#include "quillory/club/panel/bar/SubscriptionNavigationBarButton.h"
#include "quillory/club/panel/NavigationBarCloseButton.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace Quillory::Subscription {
namespace {

using engine::SceneObject;
using engine::vec2;
using engine::vec3;

/// A bar as the panel has it, without any size of its own.
std::string BarOf(const std::string& type, const std::string& layout) {
    return R"({ "name": "Bar", "rect": { "anchor": "stretch" }, ")" + type + R"(": {
        "holder": "#Holder", "mask": "#Holder/Light", "buttonGroup": "#Holder/Buttons",
        "maskSprites": ["club/light/shape-1", "club/light/shape-2"], "itemsToChangeBarVisual": ["#Holder/Buttons"] },
      "children": [{ "name": "Holder", "rect": { "size": [1000, 1000] }, "children": [
        { "name": "Light", "Image": {} },
        { "name": "Buttons", "rect": { "anchor": "stretch" }, "CanvasGroup": {}, ")" +
           layout + R"(":
            { "setsWidth": true, "setsHeight": true, "fillsWidth": true, "fillsHeight": true }, "children": [
          { "template": "club/bar/games" }, { "template": "club/bar/play" }, { "template": "club/bar/profile" }] }] }] })";
}

class ClubBarStage : public ClubStage {
protected:
    BaseNavigationBar& MakeBar(bool isUpright) {
        auto& bar = Make(isUpright ? BarOf("SubscriptionPortraitNavigationBar", "HorizontalLayout")
                                   : BarOf("SubscriptionLandscapeNavigationBar", "VerticalLayout"))
                        .Get<BaseNavigationBar>();
        bar.ShouldClose = false;
        return bar;
    }
    static SceneObject& Part(std::string_view button, std::string_view part) {
        return *Find(button)->Child(part);
    }
    static float Wish(std::string_view button, int axis) {
        return Find(button)->Get<engine::LayoutElement>().preferredSize[axis];
    }
};

// As they are drawn, red in the lowest byte.
constexpr std::uint32_t PURPLE = 0xffd85b8e;
constexpr std::uint32_t WHITE = 0xffffffff;
constexpr std::uint32_t NOTHING = 0x00ffffff;

}

TEST_F(ClubBarStage, SizesAndColoursFollowTheShapeOfTheScreenAndTheChoice) {
    constexpr float SQUARENESS = (2.72596f - 2340.0f / 1080) / 1.4771f;
    for (const bool isUpright : {true, false}) {
        SCOPED_TRACE(isUpright ? "upright" : "lying");
        Turn(isUpright ? UPRIGHT_PHONE : PHONE);
        const auto size = [=](float narrow, float wide) {
            return isUpright ? engine::Mix(narrow, wide, SQUARENESS) : engine::Mix(wide, narrow, SQUARENESS);
        };
        const int along = isUpright ? 0 : 1;
        auto& bar = MakeBar(isUpright);
        RunFor(1);
        EXPECT_NEAR(BaseNavigationBar::Size(), size(300, 193), 0.1f);
        EXPECT_NEAR(Find("Holder")->LocalRect().size[1 - along], size(300, 193), 0.1f);

        const auto lengthOfLight = [=] { return Find("Light")->LocalRect().size[along]; };
        const auto expectLightBehind = [=](std::string_view button) {
            EXPECT_NEAR(Find("Light")->Position()[along], Find(button)->Position()[along], 0.1f);
        };
        // The play button is chosen.
        EXPECT_NEAR(lengthOfLight(), size(300, 450), 0.1f);
        EXPECT_NEAR(Wish("PlayTabButton", along), isUpright ? size(146, 220) : 115, 0.1f);
        EXPECT_EQ(Wish("GamesTabButton", along), 0);
        EXPECT_NEAR(Part("PlayTabButton", "Scaler").LocalScale().x, size(1.8f, 2.3f), 0.01f);
        EXPECT_NEAR(Part("GamesTabButton", "Scaler").LocalScale().x, size(1, 1.5f), 0.01f);
        EXPECT_EQ(Part("PlayTabButton", "Scaler/Holder").LocalPosition(), vec3(-31, -20, 0));
        EXPECT_EQ(Part("GamesTabButton", "Scaler/Holder").LocalPosition(), vec3(0));
        EXPECT_EQ(Part("PlayTabButton", "Scaler/Holder/Face/Small").Get<engine::Image>().GetColor().a, 0);
        EXPECT_EQ(Part("PlayTabButton", "Scaler/Holder/Face/Big").Get<engine::Image>().GetColor().a, 1);
        expectLightBehind("PlayTabButton");

        // Half the time is 94 % of the way.
        const float before = lengthOfLight();
        bar.SwitchToButton(ContentTabType::Games);
        RunFrames(10);
        EXPECT_NEAR(lengthOfLight(), engine::Mix(before, size(185, 300), 0.9375f), 0.5f);
        RunFor(0.3);
        EXPECT_NEAR(lengthOfLight(), size(185, 300), 0.1f);
        EXPECT_EQ(Wish("GamesTabButton", along), 25);
        EXPECT_EQ(Wish("PlayTabButton", along), 0);
        EXPECT_NEAR(Part("GamesTabButton", "Scaler").LocalScale().x, size(1.1f, 1.6f), 0.01f);
        EXPECT_EQ(Part("GamesTabButton", "Scaler/Holder").LocalPosition(), vec3(0, -20, 0));
        expectLightBehind("GamesTabButton");

        const auto colour = [](std::string_view button, std::string_view part) {
            return engine::Packed(Part(button, part).Get<engine::Graphic>().GetColor());
        };
        EXPECT_EQ(colour("GamesTabButton", "Scaler/Holder/Face"), PURPLE);
        EXPECT_EQ(colour("GamesTabButton", "Scaler/Holder/Face/Icon"), WHITE);
        EXPECT_EQ(colour("GamesTabButton", "Scaler/Holder/Text"), NOTHING);
        EXPECT_EQ(colour("ProfileTabButton", "Scaler/Holder/Face"), WHITE);
        EXPECT_EQ(colour("ProfileTabButton", "Scaler/Holder/Face/Icon"), PURPLE);
        EXPECT_EQ(colour("ProfileTabButton", "Scaler/Holder/Text"), WHITE);
        bar.Object().DestroyNow();
    }
}

TEST_F(ClubBarStage, TheWebTabShowsWhetherThereIsSomethingForWhom) {
    // Colours that tell apart what they are for.
    auto& tab = Make(R"({ "template": "club/bar/zeruzev", "SubscriptionNavigationBarButton": {
        "mainTint": "#000001", "comingSoonBackgroundColor": "#000002", "comingSoonIconColor": "#000003",
        "disabledBackgroundColor": "#000004", "disabledLockedIconColor": "#000005" } })")
                    .Get<UI::SubscriptionNavigationBarButton>();
    constexpr int WHITE_BLUE = 255;
    const auto blue = [](std::string_view part) {
        return static_cast<int>(
            std::lround(Part("ZeruZevTabButton", part).Get<engine::Image>().GetColor().b * 255));
    };
    const auto signs = [] {
        const SceneObject& face = Part("ZeruZevTabButton", "Scaler/Holder/Face");
        std::string seen = face.Get<engine::Outline>().IsEnabled() ? "outline " : "";
        for (const char* sign : {"Soon", "New", "Live"})
            if (face.Child(sign)->IsActive() && face.Child(sign)->Get<engine::Image>().GetColor().a > 0)
                seen += std::string(sign) + " ";
        return seen;
    };
    const struct {
        int display;
        bool isDisabled, isSelected;
        int face, icon;
        const char* signs;
    } cases[] = {
        {-1, false, false, 2, 3, "Soon "},
        {-1, false, true, 1, WHITE_BLUE, ""},
        {-1, true, false, 4, 5, ""},
        {0, false, false, WHITE_BLUE, 1, "outline "},
        {1, false, false, WHITE_BLUE, 1, "outline Live "},
        {1, false, true, 1, WHITE_BLUE, ""},
        {2, false, false, WHITE_BLUE, 1, "outline New "},
        {2, true, false, 4, 5, ""},
    };
    for (const auto& [display, isDisabled, isSelected, face, icon, expected] : cases) {
        SCOPED_TRACE(testing::Message() << "display " << display << (isDisabled ? ", disabled" : "")
                                        << (isSelected ? ", selected" : ""));
        SubscriptionDisplaySettings::ZeruzevNavigationButtonDisplay = display;
        SubscriptionRoot::ZeruZevTabDisabled = isDisabled;
        tab.Object().SetActive(false);
        tab.Object().SetActive(true);
        tab.CaptureTransitionableValues();
        tab.UpdateTransitionValues(1, isSelected, false);
        EXPECT_EQ(blue("Scaler/Holder/Face"), face);
        EXPECT_EQ(blue("Scaler/Holder/Face/Icon"), icon);
        EXPECT_EQ(signs(), expected);
    }
}

TEST_F(ClubBarStage, ButtonsEnterOneAfterTheOtherTheLastFirst) {
    Turn(UPRIGHT_PHONE);
    MakeBar(true);
    const auto below = [](std::string_view button) { return -Part(button, "Scaler").LocalPosition().y; };
    const auto start = [](std::string_view button) { return 0.69f * Find(button)->LocalRect().size.y; };
    // The entrances begin at 5 and 15 % of half a second.
    RunFrames(3);
    EXPECT_LT(below("ProfileTabButton"), start("ProfileTabButton"));
    EXPECT_NEAR(below("GamesTabButton"), start("GamesTabButton"), 0.1f);
    EXPECT_EQ(below("PlayTabButton"), 0) << "the chosen one is there from the start";
    RunFrames(3);
    EXPECT_LT(below("GamesTabButton"), start("GamesTabButton"));
    RunFor(0.5);
    EXPECT_NEAR(below("GamesTabButton"), 0, 0.01f);
}

TEST_F(ClubBarStage, ALongFrameOpensItNoFurtherThanAShortOne) {
    auto& bar = MakeBar(false);
    engine::Frame::Run(0.3);
    EXPECT_NEAR(bar.OpenCloseTransition(), std::sin(0.1f * glm::half_pi<float>()), 0.01f);
}

TEST_F(ClubBarStage, WithoutItsVisualsItStaysAwayWhileThePanelCountsAsOpen) {
    SubscriptionDisplaySettings::ShowNavigationBarVisual = false;
    auto& bar = MakeBar(false);
    RunFor(1);
    EXPECT_EQ(bar.OpenCloseTransition(), 1);
    EXPECT_EQ(Find("GamesTabButton"), nullptr);
    SubscriptionDisplaySettings::ShowNavigationBarVisual = true;
    RunFor(1);
    EXPECT_TRUE(IsSeen("GamesTabButton"));
}

TEST_F(ClubBarStage, ADisabledTabIgnoresFingers) {
    std::vector<ContentTabType> clicked;
    MakeBar(false).OnButtonClicked.Add(engine::Forever, [&](ContentTabType tab) { clicked.push_back(tab); });
    RunFor(1);
    SubscriptionRoot::GamesTabDisabled = true;
    TapOn("GamesTabButton");
    SubscriptionRoot::GamesTabDisabled = false;
    TapOn("GamesTabButton");
    TapOn("PlayTabButton");
    EXPECT_THAT(clicked, testing::ElementsAre(ContentTabType::Games, ContentTabType::Play));
}

TEST_F(ClubBarStage, ADelayedCloseButtonWaitsAnewAfterEachClosing) {
    SubscriptionFunctionalitySettings::DelayedNavigationBarCloseButton = true;
    SceneObject& close = Make(R"({ "template": "club/bar/close" })");
    const SceneObject& shown = *close.Child("Holder");
    RunFor(4.9);
    SubscriptionRoot::OnClosed();
    close.SetActive(false);
    close.SetActive(true);
    RunFor(4.9);
    EXPECT_EQ(shown.LocalScale().x, 0);
    RunFor(1.7);
    EXPECT_EQ(shown.LocalScale().x, 1);
    close.SetActive(false);
    close.SetActive(true);
    EXPECT_EQ(shown.LocalScale().x, 1) << "it is there at once until the panel closes";
}

}
