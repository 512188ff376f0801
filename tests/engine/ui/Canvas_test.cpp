#include "engine/ui/Canvas.h"

#include <gmock/gmock.h>

#include "engine/drawing/Camera.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/ClippingRect.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/UiStage.h"

namespace engine {
namespace {

using testing::ElementsAre;

class CanvasTest : public UiStage {
protected:
    static std::vector<std::string> NamesAt(vec2 point) {
        std::vector<std::string> names;
        for (const Graphic* graphic : Canvas::AllElementsAt(point)) names.push_back(graphic->Object().name);
        return names;
    }
    SceneObject& low = Box("low", page, {0, 0}, {100, 100});
    SceneObject& high = Box("high", page, {0, 0}, {100, 100});
};

TEST_F(CanvasTest, OverTheScreenAWorldPositionIsAPixelAtAnyScale) {
    canvas.referenceResolution = {640, 360};
    canvas.Follow();
    EXPECT_EQ(canvas.ScaleFactor(), 2);
    EXPECT_EQ(page.LocalRect().size, vec2(640, 360));
    low.SetAnchoredPosition({100, 0});
    EXPECT_TRUE(AreSame(low.Position(), vec3(840, 360, 0)));

    Window::Resize({1024, 768});
    EXPECT_EQ(page.LocalRect().size, vec2(640, 480)) << "known as soon as the screen has changed";
}

TEST_F(CanvasTest, MatchChoosesTheSideThatKeepsTheReferenceSize) {
    canvas.referenceResolution = {1280, 720};
    Window::Resize({2560, 720});
    for (const auto& [match, factor] :
         {std::pair(0.0f, 2.0f), std::pair(1.0f, 1.0f), std::pair(0.5f, std::sqrt(2.0f))}) {
        canvas.match = match;
        EXPECT_FLOAT_EQ(canvas.ScaleFactor(), factor);
    }
}

TEST_F(CanvasTest, CanKeepRoomForTheWholeReferenceSizeOnEveryScreen) {
    canvas.referenceResolution = {1280, 720};
    canvas.showsWholeReference = true;
    for (const auto& [size, factor] :
         {std::pair(ivec2(2560, 720), 1.0f), std::pair(ivec2(1024, 768), 0.8f)}) {
        Window::Resize(size);
        EXPECT_FLOAT_EQ(canvas.ScaleFactor(), factor);
    }
}

TEST_F(CanvasTest, ACanvasInsideAnotherLiftsItsElementsWhileItIsThere) {
    EXPECT_THAT(NamesAt(Middle), ElementsAre("high", "low"));
    auto& own = low.Add<Canvas>();
    EXPECT_THAT(NamesAt(Middle), ElementsAre("high", "low")) << "it has no order of its own yet";
    own.SetOrder(1);
    EXPECT_THAT(NamesAt(Middle), ElementsAre("low", "high"));
    EXPECT_EQ(canvas.ElementsAt(Middle).size(), 2u);
    SceneObject::Destroy(own);
    EXPECT_THAT(NamesAt(Middle), ElementsAre("high", "low"));
}

TEST_F(CanvasTest, TheOrderOfCanvasesCanChange) {
    SceneObject& popup = SceneObject::Create("popup");
    auto& second = popup.Add<Canvas>();
    Box("button", popup, {0, 0}, {50, 50});
    second.SetOrder(-1);
    EXPECT_EQ(NamesAt(Middle).back(), "button");
    second.SetOrder(200);
    EXPECT_EQ(NamesAt(Middle).front(), "button");
    second.SetEnabled(false);
    EXPECT_THAT(NamesAt(Middle), ElementsAre("high", "low"));
}

TEST_F(CanvasTest, BeforeACameraItFollowsAndObeysTheLayers) {
    auto& eye = SceneObject::Create("eye").Add<Camera>();
    canvas.camera = eye;
    canvas.planeDistance = 2;
    eye.Object().SetPosition({0, 1000, 0});
    RunFrames(1);
    EXPECT_TRUE(AreSame(high.Position(), vec3(0, 1000, 2)));
    EXPECT_THAT(NamesAt(Middle), ElementsAre("high", "low"));
    EXPECT_TRUE(AreSame(canvas.WorldToScreen(high.Position()), Middle));

    eye.layers = 0;
    EXPECT_THAT(NamesAt(Middle), ElementsAre());
}

TEST_F(CanvasTest, WhatIsDoomedClippedFlatOrAskedNotToIsNotHit) {
    high.SetLocalScale({0, 1, 1});
    EXPECT_THAT(NamesAt(Middle), ElementsAre("low"));
    low.Get<Graphic>().catchesTouches = false;
    EXPECT_THAT(NamesAt(Middle), ElementsAre());

    SceneObject& window = Box("window", page, {200, 0}, {100, 100});
    window.Add<ClippingRect>();
    SceneObject& inside = Box("inside", window, {50, 0}, {100, 100});
    EXPECT_THAT(NamesAt({880, 360}), ElementsAre("inside", "window"));
    EXPECT_THAT(NamesAt({920, 360}), ElementsAre());
    inside.Destroy();
    EXPECT_THAT(NamesAt({880, 360}), ElementsAre("window"));
}

TEST_F(CanvasTest, PaintsOnlyWhatIsShownAndClipsIt) {
    SceneObject& window = Box("window", page, {200, 0}, {100, 100});
    window.Add<ClippingRect>();
    Box("inside", window, {50, 0}, {100, 100});
    high.SetActive(false);
    DrawList list;
    PaintCanvas(canvas, list);
    ASSERT_EQ(list.Vertices().size(), 3 * 4u);
    EXPECT_EQ(list.Vertices()[0].position, vec3(590, 310, 0));
    ASSERT_EQ(list.Batches().size(), 2u);
    EXPECT_EQ(list.Clip(list.Batches()[1].state.clip).min, vec2(790, 310));
}

TEST_F(CanvasTest, TheSafeAreaKnowsANotchAtOnce) {
    SceneObject& safe = Box("safe", page, {0, 0}, {10, 10});
    safe.Add<SafeArea>();
    Window::SetNotch({100, 0, 0, 20});
    EXPECT_EQ(safe.LocalRect().size, vec2(1180, 700));
    Window::SetNotch(vec4(0));
}

}
}
