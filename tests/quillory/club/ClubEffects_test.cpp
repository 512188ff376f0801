#include "engine/drawing/Material.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/controls/effects/PulseEffect.h"
#include "quillory/club/controls/waiting/LoadingIndicatorController.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {

using engine::SceneObject;
using engine::vec2;
using engine::vec3;

class ClubEffects : public ClubStage {};

TEST_F(ClubEffects, APulseGrowsShrinksAndComesBackOnce) {
    auto& made =
        Make(R"({ "rect": {}, "LoopingPulseEffect": { "startOnEnable": true }, "PulseEffect": {} })");
    auto& pulse = made.Get<PulseEffect>();
    RunFor(0.1);
    EXPECT_TRUE(made.Get<LoopingPulseEffect>().Active());
    pulse.DoPulseEffect();
    EXPECT_FALSE(made.Get<LoopingPulseEffect>().Active());
    RunFor(0.1);
    EXPECT_NEAR(made.LocalScale().x, 1.05f, 0.01f);
    pulse.DoPulseEffect();
    RunFor(0.1);
    EXPECT_NEAR(made.LocalScale().x, 0.95f, 0.01f);
    RunFor(0.15);
    EXPECT_EQ(made.LocalScale(), vec3(1));
    EXPECT_FALSE(pulse.Active());

    pulse.DoPulseEffect();
    RunFor(0.05);
    made.SetActive(false);
    EXPECT_EQ(made.LocalScale(), vec3(1));
    pulse.DoPulseEffect();
    EXPECT_FALSE(pulse.Active());

    auto& flat = Make(R"({ "rect": {}, "PulseEffect": {} })");
    flat.SetLocalScale(vec3(1, 1, 0));
    RunFrames(1);
    EXPECT_EQ(flat.LocalScale(), vec3(1, 1, 0.01f));
}

TEST_F(ClubEffects, AGleamCrossesItsElementAndRests) {
    const auto& made = Make(
        R"({ "rect": { "size": [300, 100] }, "ImageGradientLoadingAnimation": { "root": "#", "gradient": "#Gleam" },
        "children": [{ "name": "Gleam", "rect": { "size": [100, 400] }, "rotation": 90 }] })");
    const auto place = [&] { return made.Child("Gleam")->Placement().anchoredPosition.x; };
    RunFrames(1);
    EXPECT_NEAR(place(), -550, 5);
    RunFor(0.5);
    EXPECT_NEAR(place(), 0, 60);
    RunFor(0.48);
    EXPECT_NEAR(place(), 550, 5);
    RunFor(0.5);
    EXPECT_EQ(place(), -550);
}

TEST_F(ClubEffects, CirclesLeaveTheMiddleTurnAndComeBack) {
    auto& made =
        Make(R"({ "rect": {}, "CircularLoadingAnimation": { "holder": "#Holder", "initialAngleOffset": 90 },
        "children": [{ "name": "Holder", "rect": {}, "children": [{ "rect": {} }, { "rect": {} }, { "rect": {} }] }] })");
    const SceneObject& holder = *made.Child("Holder");
    made.Get<CircularLoadingAnimation>().StartAnimation();
    RunFrames(9);
    for (int i = 0; i < 3; ++i) {
        const float angle = glm::radians(90 + 120.0f * static_cast<float>(i));
        const vec3 wanted = vec3(std::cos(angle), std::sin(angle), 0) * 50.0f;
        EXPECT_LT(glm::distance(holder.Children()[static_cast<std::size_t>(i)]->LocalPosition(), wanted),
                  0.5f);
    }
    // Switched off on its way and destroyed on the next one.
    RunFrames(4);
    made.SetActive(false);
    EXPECT_EQ(holder.Children()[1]->LocalPosition(), vec3(0));
    made.SetActive(true);
    made.Get<CircularLoadingAnimation>().StartAnimation();
    RunFrames(12);
    made.Destroy();
    RunFrames(30);
}

TEST_F(ClubEffects, TheIndicatorStaysWhenItIsWantedAgainWhileItFades) {
    auto& made = Make(R"({ "template": "club/loading-indicator" })");
    auto& indicator = made.Get<LoadingIndicatorController>();
    int completed = 0;
    const Action complete{engine::Forever, [&] { ++completed; }};
    indicator.Enable();
    RunFor(0.5);
    indicator.Disable(complete);
    RunFor(0.2);
    indicator.Disable(complete);
    indicator.Enable();
    RunFor(0.5);
    EXPECT_TRUE(made.IsActive());
    EXPECT_EQ(completed, 0);
    indicator.Disable(complete);
    RunFor(0.4);
    EXPECT_FALSE(made.IsActive());
    EXPECT_EQ(completed, 1);
}

TEST_F(ClubEffects, AButtonShrinksAsFarAsItWasPressed) {
    const auto& made = Make(R"({ "template": "club/button" })");
    const SceneObject& face = *made.Child("Face");
    int clicks = 0;
    made.Get<BasicButton>().OnClick.Add(engine::Forever, [&](BasicButton&) { ++clicks; });
    const vec2 middle = vec2(PHONE) * 0.5f;
    Press(middle);
    RunFor(0.3);
    EXPECT_FLOAT_EQ(face.LocalScale().x, 0.95f);
    Release();
    EXPECT_EQ(clicks, 1);
    RunFor(0.3);
    EXPECT_EQ(face.LocalScale(), vec3(1));
}

}
