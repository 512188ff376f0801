#include "engine/ui/Label.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"

using engine::Orientation;
using engine::vec2;
using engine::vec4;
using engine::Window;

namespace Quillory::Subscription {

using UI::SafeAreaHelper;

class ClubScreens : public ClubStage {};

TEST_F(ClubScreens, SizesRunFromTheNarrowestToTheWidestShape) {
    const struct {
        engine::ivec2 screen;
        bool isTablet;
        float shareOfWide;
    } cases[] = {
        {UPRIGHT_PHONE, false, 0.3786f}, {PHONE, false, 1 - 0.3786f}, {TABLET, true, 1 - 0.9428f},
        {{3000, 1000}, false, 1},        {{1000, 1000}, true, 0},     {{1000, 3000}, false, 0},
    };
    for (const auto& [screen, isTablet, shareOfWide] : cases) {
        SCOPED_TRACE(testing::Message() << screen.x << " x " << screen.y);
        Turn(screen);
        EXPECT_EQ(ScreenShape::TabletMode(), isTablet);
        EXPECT_NEAR(ScreenShape::GetDynamicSize(0, 1), shareOfWide, 0.0001f);
    }
}

TEST_F(ClubScreens, NotchesCountWhereTheDeviceHasItsCamera) {
    Turn(UPRIGHT_PHONE);
    Window::SetNotch({0, 0, 0, 90});
    EXPECT_EQ(SafeAreaHelper::OffsetMin(), vec2(0, 0));
    EXPECT_EQ(SafeAreaHelper::OffsetMax(), vec2(0, -90));
    EXPECT_EQ(SafeAreaHelper::TopNotchSize(), 90);
    EXPECT_EQ(SafeAreaHelper::BottomNotchSize(), 0);
    Window::SetOrientation(Orientation::PortraitUpsideDown);
    EXPECT_EQ(SafeAreaHelper::TopNotchSize(), 0);

    Window::SetOrientation(Orientation::LandscapeLeft);
    Turn(PHONE);
    Window::SetNotch({90, 0, 0, 0});
    EXPECT_EQ(SafeAreaHelper::OffsetMin(), vec2(90, 0));
    EXPECT_EQ(SafeAreaHelper::OffsetMax(), vec2(0, 0));
    EXPECT_EQ(SafeAreaHelper::LeftNotchSize(), 90);
    Window::SetOrientation(Orientation::LandscapeRight);
    EXPECT_EQ(SafeAreaHelper::LeftNotchSize(), 0);
    EXPECT_EQ(SafeAreaHelper::RightNotchSize(), 0);
}

TEST_F(ClubScreens, ANotchPushesInRectanglesInTheUnitsOfTheirCanvas) {
    canvas.referenceResolution = {1170, 540};
    RunFrames(1);
    const auto& area = Make(R"({ "name": "Area", "rect": { "anchor": "stretch" }, "SafeAreaHelper": {} })");
    std::string events;
    SafeAreaHelper::OnSafeAreaChanged.Add(engine::Forever, [&] { events += "area "; });
    SafeAreaHelper::OnScreenOrientationChanged.Add(engine::Forever, [&] { events += "orientation "; });
    Window::SetNotch({90, 0, 0, 0});
    RunFrames(3);
    EXPECT_EQ(events, "area ");
    EXPECT_FLOAT_EQ(area.LocalRect().size.x, 1170 - 45);
    Window::SetOrientation(Orientation::LandscapeRight);
    RunFrames(3);
    EXPECT_EQ(events, "area orientation area ");
}

TEST_F(ClubScreens, WhatStaysOpenWhileThePhoneIsTurnedKeepsClearOfTheNotch) {
    const auto& area = Make(R"({ "rect": { "anchor": "stretch" }, "SafeAreaHelper": {} })");
    Window::SetNotch({90, 0, 0, 0});
    RunFrames(1);
    SafeAreaHelper::OnScreenOrientationChanged.Add(&page, [] { ScreenShape::UpdateOrientationPlacement(); });
    Window::Resize(UPRIGHT_PHONE);
    Window::SetNotch({0, 0, 0, 90});
    RunFrames(2);
    EXPECT_EQ(area.LocalRect().size, vec2(UPRIGHT_PHONE) - vec2(0, 90));
}

TEST_F(ClubScreens, ElementsStepAsideForANotch) {
    Turn(UPRIGHT_PHONE);
    const auto& above = Make(R"({ "rect": { "position": [5, -50] }, "ReactToTopNotch": { "target": "#" } })");
    const auto& below =
        Make(R"({ "rect": { "position": [5, 50] }, "ReactToBottomNotch": { "target": "#" } })");
    const auto& room = Make(R"({ "rect": { "anchor": "stretch" }, "DisplaySettingsRectAdjuster":
        { "holder": "#", "adjustToOffsets": [300, 200], "accountWithSafeArea": true, "adjustY": true } })");
    Window::SetNotch({0, 40, 0, 90});
    RunFrames(2);
    EXPECT_EQ(above.Placement().anchoredPosition, vec2(5, -140));
    EXPECT_EQ(below.Placement().anchoredPosition, vec2(5, 50)) << "there is no camera";
    EXPECT_EQ(UI::OffsetMin(room), vec2(0, 200 - 90));
    Window::SetOrientation(Orientation::PortraitUpsideDown);
    RunFrames(2);
    EXPECT_EQ(above.Placement().anchoredPosition, vec2(5, -50));
    EXPECT_EQ(below.Placement().anchoredPosition, vec2(5, 50 + 40 / 2));
}

TEST_F(ClubScreens, ElementsFollowTheAspectBetweenTheirTwoShapes) {
    const auto& scaled = Make(R"({ "rect": {}, "AspectRatioScaler":
        { "targetTransform": "#", "narrowestAspect": 2, "widestAspect": 1.5 } })");
    const auto& fixed = Make(R"({ "rect": {}, "AspectRatioScaler": { "targetTransform": "#" } })");
    const auto& placed = Make(R"({ "rect": { "position": [7, 7] }, "AspectPositionInterpolator":
        { "targetTransform": "#", "affectY": false, "narrowestAspect": 2, "widestAspect": 1.5,
          "positionAtNarrowestResolution": [100, 100] } })");
    const auto& sized = Make(R"({ "rect": {}, "SizeDeltaBasedOnAspectRatio":
        { "targetTransform": "#", "narrowestAspect": 2, "widestAspect": 1.5,
          "sizeDeltaAtNarrowestResolution": [100, 200] } })");
    const auto& written = Make(R"({ "rect": {}, "Label": {}, "TextFontSizeBasedOnAspectRatio":
        { "targetText": "#", "narrowestSize": 20, "widestSize": 40 } })");
    const struct {
        engine::ivec2 screen;
        float share;
    } cases[] = {{{1750, 1000}, 0.5f}, {{2500, 1000}, 1}, {{1200, 1000}, 0}};
    for (const auto& [screen, share] : cases) {
        SCOPED_TRACE(share);
        Turn(screen);
        EXPECT_NEAR(scaled.LocalScale().x, 0.6f + 0.4f * share, 1e-5f);
        EXPECT_NEAR(fixed.LocalScale().x, 0.6f, 1e-5f);
        EXPECT_EQ(placed.Placement().anchoredPosition, vec2(100 * share, 7));
        EXPECT_EQ(sized.LocalRect().size, vec2(100, 200) * share);
        EXPECT_FLOAT_EQ(written.Get<engine::Label>().Style().size, ScreenShape::GetDynamicSize(20, 40));
    }
}

}
