#include "engine/ui/widgets/ScrollView.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/panels/UIControllerBase.h"
#include "tessary/shared/ui/panels/UILayoutHelper.h"
#include "tessary/shared/ui/panels/UIPanel.h"
#include "tessary/shared/ui/panels/UIScrollViewBase.h"
#include "tessary/shared/ui/screen/CanvasHelper.h"
#include "tessary/shared/ui/UiKit.h"

using engine::Window;

namespace Tessary::Shared::UI {

namespace {
class PlainList : public UIScrollViewBase {
public:
    bool IsInitialized() const override { return true; }
    void InitScrollView() override {}
};
const engine::Registered<PlainList> registered{"PlainList"};
}

class Panels : public UiKit {
protected:
    static void Resize(engine::ivec2 size) {
        Window::Resize(size);
        RunFrames(3);
    }
    static engine::Rectangle Seen(const SceneObject& element) {
        const auto corners = element.WorldCorners();
        return {vec2(corners[0]), vec2(corners[2] - corners[0])};
    }
};

TEST_F(Panels, WideScreensMoveSidePanelsInward) {
    const SceneObject& panel =
        Make(R"({ "rect": { "size": [150, 300] }, "UIPanel": { "edge": "Left", "offset": 20 } })");
    const std::pair<engine::ivec2, float> shapes[] = {
        {{1024, 768}, 20}, {{1280, 720}, 20}, {{2100, 1000}, 83.4f}, {{3000, 1000}, 120}};
    for (const auto& [size, inset] : shapes) {
        Resize(size);
        EXPECT_NEAR(Seen(panel).min.x, inset, 0.1) << size.x;
        EXPECT_EQ(Seen(panel).size, vec2(150, 300));
    }
    const SceneObject& low =
        Make(R"({ "rect": { "size": [300, 150] }, "UIPanel": { "edge": "Top", "offset": 20 } })");
    const SceneObject& high =
        Make(R"({ "rect": { "size": [300, 300] }, "UIPanel": { "edge": "Top", "offset": 20 } })");
    EXPECT_NEAR(Seen(low).Max().y, 980, 0.01);
    EXPECT_NEAR(Seen(high).Max().y, 930, 0.01);
}

TEST_F(Panels, GoOnFromWhereTheyAreAlsoWhileTheWindowChanges) {
    auto& panel =
        Make(R"({ "rect": { "size": [150, 300] }, "UIPanel": { "edge": "Right", "hiddenOffset": 10 } })")
            .Get<UIPanel>();
    const auto edge = [&] { return Seen(panel.Object()).min.x; };
    panel.Hide(0, 0);
    EXPECT_NEAR(edge(), 1290, 0.01);
    panel.Show(0.5f, 0);
    RunFor(0.25);
    const float half = edge();
    panel.Hide(0.5f, 0);
    RunFrames(2);
    EXPECT_NEAR(edge(), half, 5);

    panel.Show(0.5f, 0);
    RunFor(0.25);
    Resize({2100, 1000});
    RunFor(0.5);
    EXPECT_NEAR(edge(), 2100 - 150 - 63.4f, 0.1);
}

TEST_F(Panels, HidingOutlastsALongerShow) {
    auto& panel = Make(R"({ "rect": {}, "UIPanel": { "animationType": "Scale" } })").Get<UIPanel>();
    panel.Show(1, 0);
    RunFor(0.3);
    panel.Hide(0.2f, 0);
    RunFor(1);
    EXPECT_EQ(panel.Object().LocalScale(), vec3(0));
}

TEST_F(Panels, KeepWithinTheSafeAreaHoweverThePhoneIsTurned) {
    const SceneObject& screen = Make(R"({
        "Canvas": {}, "CanvasHelper": { "safeAreaTransform": "#Area", "forceAlignToRight": true, "alignToRightIfLeftOrientation": true },
        "children": [{ "name": "Area", "rect": { "anchor": "stretch" } }]
    })",
                                     &root);
    const SceneObject& area = *screen.Child("Area");
    int turns = 0;
    CanvasHelper::onOrientationChange.Add(engine::Forever, [&] { ++turns; });
    Window::SetNotch({80, 0, 40, 20});
    Window::SetOrientation(engine::Orientation::LandscapeLeft);
    RunFrames(2);
    EXPECT_EQ(Seen(area).min, vec2(80, 0));
    EXPECT_EQ(Seen(area).Max(), vec2(1280, 700)) << "only the left cut stays clear";
    turns = 0;
    Window::SetOrientation(engine::Orientation::LandscapeRight);
    RunFrames(2);
    EXPECT_EQ(Seen(area).Max(), vec2(1240, 700));
    EXPECT_EQ(turns, 1);
    Resize({2400, 1080});
    EXPECT_EQ(Seen(area).Max(), vec2(2360, 1060));
}

TEST_F(Panels, ThingsScaleBetweenTwoShapesOfScreen) {
    const SceneObject& thing = Make(R"({
        "scale": [2, 1, 1], "ScaleBasedOnAspect": { "minAspect": 1.33, "targetAspect": 2, "minMaxScale": [0.8, 1] }
    })");
    const SceneObject& broken =
        Make(R"({ "ScaleBasedOnAspect": { "minAspect": 1.5, "targetAspect": 1.5, "minMaxScale": [1, 2] } })");
    const std::pair<engine::ivec2, float> shapes[] = {
        {{1000, 1000}, 0.8f}, {{1600, 900}, 0.9337f}, {{2160, 1000}, 1}};
    for (const auto& [size, scale] : shapes) {
        Resize(size);
        EXPECT_NEAR(thing.LocalScale().x, scale, 1e-3);
        EXPECT_NEAR(thing.LocalScale().y, scale / 2, 1e-3);
    }
    EXPECT_EQ(broken.LocalScale().x, 2);
}

TEST_F(Panels, AListScrollsUntilAnItemIsInTheMiddle) {
    SceneObject& object = Make(R"({
        "template": "ui/scroll-view", "rect": { "size": [400, 720] },
        "PlainList": { "viewportRect": "#Viewport", "scaleTransform": "#Viewport/Content", "scrollRect": "#", "scrollbar": "#Scrollbar" }
    })");
    auto& list = object.Get<PlainList>();
    SceneObject& content = *object.Child("Viewport/Content");
    for (int i = 0; i < 20; ++i) Box("Item", content, {0, 0}, {100, 100});
    RunFrames(2);
    list.Show(true);
    EXPECT_NEAR(list.GetNormalizedScrollPosition(), 1, 1e-4);

    const auto scrollTo = [&](int item, float time) {
        list.Run(list.ScrollTo(time, {.target = content.Children()[item], .contentParent = content}));
    };
    const auto position = [&] { return content.Placement().anchoredPosition.y; };
    scrollTo(10, 0);
    RunFrames(2);
    EXPECT_NEAR(CentreOf(*content.Children()[10]).y, 360, 20);
    scrollTo(19, 0);
    RunFrames(2);
    EXPECT_NEAR(position(), content.LocalRect().size.y - 720, 0.1);

    // The second request replaces the first, and can be cancelled.
    scrollTo(0, 1);
    RunFor(0.2);
    scrollTo(19, 2);
    RunFor(0.2);
    list.CancelScroll();
    const float left = position();
    RunFor(0.5);
    EXPECT_NEAR(position(), left, 50) << "nothing pulls at it but the list's own ends";
}

TEST_F(Panels, NarrowScreensKeepAListBetweenItsMargins) {
    canvas.referenceResolution = {1440, 1080};
    Resize({1440, 1080});
    SceneObject& content = Make(R"({ "rect": { "position": [5, 7] }, "UIScrollRectContentScaler": {
        "defaultPosition": [5, 7], "defaultHorizontalSize": 1200, "leftAnchor": 100, "rightAnchor": 60
    } })");
    RunFrames(2);
    EXPECT_NEAR(content.LocalScale().x, 1.0667f, 1e-3);
    EXPECT_NEAR(content.Placement().anchoredPosition.x, 20, 1e-3);
    Resize({1920, 1080});
    EXPECT_EQ(content.LocalScale().x, 1);
    EXPECT_EQ(content.Placement().anchoredPosition, vec2(5, 7));
}

TEST_F(Panels, ALayoutMakesRoomForWhatGrows) {
    SceneObject& row = Make(R"({
        "rect": { "size": [600, 100] }, "HorizontalLayout": {},
        "UILayoutHelperController": { "rectTransform": "#", "helpers": ["#Room"] },
        "children": [
            { "name": "Room", "rect": {}, "UILayoutHelper": { "rectTransform": "#Room", "transformToFollow": "#Room/Star" },
              "children": [{ "name": "Star", "rect": { "size": [80, 60] } }] },
            { "name": "Next", "rect": { "size": [100, 100] } }
        ]
    })");
    RunFrames(1);
    const float start = Seen(*row.Child("Next")).min.x;
    row.Child("Room/Star")->SetLocalScale(2);
    RunFrames(1);
    EXPECT_NEAR(Seen(*row.Child("Next")).min.x, start + 80, 0.01);
    row.Child("Room/Star")->SetActive(false);
    RunFrames(1);
    EXPECT_NEAR(Seen(*row.Child("Next")).min.x, start - 80, 0.01);
}

TEST_F(Panels, AViewTellsThatItHasGoneOnlyIfItWasShown) {
    auto& view = engine::Instantiate(engine::Templates::Load("ui/view"), &page).Get<UIControllerBase>();
    std::string events;
    view.OnHidden.Add(engine::Forever, [&] { events += 'h'; });
    const Action gone{engine::Forever, [&] { events += '.'; }};
    view.Hide(0, gone);
    EXPECT_EQ(events, ".");
    view.Show(0.5f);
    RunFor(0.6);
    Tap(CentreOf(*view.Object().Child("SafeArea/Close")));
    EXPECT_EQ(events, ".h");
    EXPECT_FALSE(view.Object().IsActive());
}

}
