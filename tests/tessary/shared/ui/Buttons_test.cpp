#include "engine/drawing/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"
#include "tessary/shared/ui/buttons/ClickableButton.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Shared::UI {

class Buttons : public UiKit {
protected:
    Buttons() {
        SceneObject& eye = SceneObject::Create("Camera");
        eye.tag = "MainCamera";
        eye.Add<engine::Camera>();
    }

    template <class T = ButtonBase>
    T& MakeButton(const std::string& kind) {
        SceneObject& object = engine::Instantiate(engine::Templates::Load("ui/buttons/" + kind), &page);
        auto& button = object.Get<T>();
        button.OnClick.Add(engine::Forever, [this] { ++clicks; });
        return button;
    }
    static float SizeOf(const ButtonBase& button) { return button.Object().LocalScale().x; }

    int clicks = 0;
};

/// A finger in the middle of the screen, as the canvas or a touch router passes it on.
class Finger {
public:
    explicit Finger(ButtonBase& button) : touched(dynamic_cast<TouchedButton*>(&button)) {}

    void Press() {
        if (!touched) return engine::Touches::Press(0, engine::Middle);
        EXPECT_TRUE(touched->CanClick());
        touched->OnClickStart(vec3(engine::Middle, 0));
    }
    void Hold(int frames) {
        for (int i = 0; i < frames; ++i) {
            if (touched) touched->OnClickContinue(vec3(engine::Middle, 0));
            engine::Frame::Run(1 / 60.0);
        }
    }
    void Release() {
        if (touched) {
            touched->OnClickEnd(vec3(engine::Middle, 0));
        } else {
            engine::Touches::Release(0);
        }
    }

private:
    TouchedButton* touched;
};

TEST_F(Buttons, EveryKindGivesWayWithinAFrameSpringsBackAndClicksOnce) {
    for (const char* kind : {"play", "wide", "hold", "pulsating", "touch", "touch-hold", "world", "shiny"}) {
        SCOPED_TRACE(kind);
        clicks = 0;
        auto& button = MakeButton(kind);
        if (!button.Object().HasRect())
            button.Object().SetParent(nullptr), button.Object().SetPosition(vec3(0));
        RunFrames(2);

        Finger finger(button);
        const float before = SizeOf(button);
        finger.Press();
        finger.Hold(2);
        EXPECT_LT(SizeOf(button), before);
        finger.Hold(12);
        EXPECT_NEAR(SizeOf(button), 0.9f, 1e-4);
        EXPECT_EQ(clicks, 0);

        finger.Release();
        RunFrames(3);
        EXPECT_EQ(clicks, 1);
        RunFor(0.3);
        EXPECT_GE(SizeOf(button), 1 - 1e-4);
        EXPECT_EQ(clicks, 1);
        button.Object().DestroyNow();
    }
}

TEST_F(Buttons, APressOnAHidingButtonNeitherBringsItBackNorLosesTheCallback) {
    for (const char* kind : {"play", "pulsating", "touch"}) {
        SCOPED_TRACE(kind);
        auto& button = MakeButton(kind);
        RunFrames(2);
        bool hasGone = false;
        button.Hide(0.3f, 0, {engine::Forever, [&] { hasGone = button.IsShown(); }});
        RunFrames(4);
        if (auto* touched = dynamic_cast<TouchedButton*>(&button)) {
            EXPECT_FALSE(touched->CanClick());
            touched->OnClickStart(vec3(engine::Middle, 0));
            touched->OnClickEnd(vec3(engine::Middle, 0));
        } else {
            Tap(engine::Middle);
        }
        RunFor(0.4);
        EXPECT_TRUE(hasGone) << "and the callback comes before the object is switched off";
        EXPECT_FALSE(button.IsShown());
        EXPECT_EQ(clicks, 0);
    }
}

TEST_F(Buttons, AButtonShowsFromNothingToItsAuthoredSizeAndTellsOnce) {
    auto& button = MakeButton("play");
    int appeared = 0;
    button.OnButtonAppeared.Add(engine::Forever, [&] { ++appeared; });
    button.Hide(0, 0);
    button.Show(0.3f, 0.2f);
    RunFor(0.18);
    EXPECT_EQ(SizeOf(button), 0);
    EXPECT_TRUE(button.IsShown());
    RunFor(0.35);
    EXPECT_EQ(SizeOf(button), 1);
    EXPECT_EQ(appeared, 1);

    button.Hide(0, 0);
    button.Show(0.3f, 0);
    RunFor(0.2);
    Tap(engine::Middle);
    RunFor(0.3);
    EXPECT_EQ(appeared, 2) << "a tap that was early does not lose it";
}

TEST_F(Buttons, AButtonSwitchedOffWhileItIsPressedSpringsBackAndDoesNotClick) {
    auto& button = MakeButton<PulsatingButton>("pulsating");
    RunFrames(2);
    Press(engine::Middle);
    RunFor(0.2);
    button.SetInteractable(false);
    Release();
    RunFor(0.3);
    EXPECT_GT(SizeOf(button), 1) << "and pulses again";
    EXPECT_EQ(clicks, 0);
}

TEST_F(Buttons, AFingerThatSlidesOffOrIsForgottenLosesTheButton) {
    auto& button = MakeButton<TouchedButton>("world");
    button.Object().SetParent(nullptr);
    button.Object().SetPosition(vec3(0));
    button.OnClickStart(vec3(engine::Middle, 0));
    button.OnClickContinue(vec3(10, 10, 0));
    button.OnClickEnd(vec3(10, 10, 0));
    RunFor(0.2);
    EXPECT_EQ(SizeOf(button), 1);

    button.OnClickStart(vec3(engine::Middle, 0));
    RunFor(0.4);
    EXPECT_EQ(SizeOf(button), 1) << "the router has switched to another scene's";
    EXPECT_EQ(clicks, 0);
}

TEST_F(Buttons, ClicksItselfUnlessTheChildWasFaster) {
    auto& button = MakeButton("play");
    std::string how;
    button.OnClick.Add(engine::Forever, [&] { how += button.ClickWasAuto() ? 'a' : 'm'; });
    button.SetAutoClickTimer(ButtonBase::DEFAULT_AUTO_CLICK_TIME);
    RunFor(3.9);
    EXPECT_EQ(how, "");
    RunFor(0.2);
    EXPECT_EQ(how, "a");
    EXPECT_FALSE(button.ClickWasAuto());

    button.SetAutoClickTimer(4);
    RunFor(2);
    Tap(engine::Middle);
    RunFor(4);
    EXPECT_EQ(how, "am");
}

TEST_F(Buttons, AHeldButtonActsInEveryFrameAndClicksOnceWhereverItIsReleased) {
    auto& button = MakeButton<PointerDownButton>("hold");
    int started = 0, continued = 0;
    button.OnStartedClick.Add(engine::Forever, [&] { ++started; });
    button.OnContinuedClick.Add(engine::Forever, [&] { ++continued; });
    engine::Touches::Press(0, engine::Middle);
    RunFrames(10);
    EXPECT_EQ(started, 1);
    EXPECT_EQ(continued, 10);
    engine::Touches::Move(0, {20, 20});
    RunFrames(2);
    Release();
    EXPECT_EQ(clicks, 1);
}

TEST_F(Buttons, OnlyTheOwnersSwitchShowsInTheColour) {
    auto& button = MakeButton("touch");
    const auto colour = [&] { return button.Object().Get<engine::Image>().GetColor(); };
    const engine::Color enabled = colour();
    button.EnableInteraction(false);
    EXPECT_EQ(colour(), enabled);
    EXPECT_FALSE(button.Interactable());
    button.EnableInteraction(true);
    button.SetInteractable(false);
    EXPECT_NE(colour(), enabled);
}

TEST_F(Buttons, ASecondAreaActsAsTheButton) {
    SceneObject& both = Make(R"({ "rect": {}, "children": [
        { "template": "ui/buttons/play", "name": "Button", "rect": { "position": [-300, 0] } },
        { "name": "Area", "rect": { "size": [100, 100] }, "Image": {}, "Button": {},
          "AnimatableButtonExtension": { "button": "#Area", "animatableButton": "#Button" } }
    ] })");
    auto& button = both.Child("Button")->Get<ButtonBase>();
    button.OnClick.Add(engine::Forever, [this] { ++clicks; });
    Press(engine::Middle);
    RunFor(0.2);
    EXPECT_NEAR(SizeOf(button), 0.9f, 1e-4);
    Release();
    EXPECT_EQ(clicks, 1);
}

}
