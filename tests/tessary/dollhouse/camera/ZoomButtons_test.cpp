/*
 * Holds the two zoom buttons by touch and reads the camera's zoom fraction, where 0 is nearest and
 * 1 farthest. The constructor sets the tutorial's progress before it enters the house, so the
 * scene starts with that progress. Hold presses, waits and releases; every test compares the
 * fraction before and after it.
 */
#include "engine/input/Touch.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/shared/progress/DollhouseTutorialProgress.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace Tessary::Dollhouse {

class ZoomButtons : public HouseStage {
protected:
    ZoomButtons() {
        Shared::DollhouseTutorialProgress::SetNext(Shared::DollhouseTutorial::Optional);
        Enter(2);
        RunFor(1);
    }
    static void Hold(std::string_view name, double seconds) {
        // Pressed where the button lies on the screen, so the touch has to find it like a real
        // finger's.
        for (const auto* button : engine::Scenes::FindAll<Shared::UI::PointerDownButton>())
            if (button->Object().name == name) engine::Touches::Press(0, vec2(button->Object().Position()));
        RunFor(seconds);
        engine::Touches::Release(0);
        RunFrames(3);
    }
    static DollhouseCameraController& Camera() { return *engine::Scenes::Find<DollhouseCameraController>(); }
    static vec2 Place() { return vec2(Camera().GetCamera().Object().Position()); }
};

TEST_F(ZoomButtons, BringTheChildNearAndBackAsLongAsTheyAreHeld) {
    const float before = Camera().ZoomFraction();
    Hold("ZoomIn", 0.5);
    // About 0.6 a second, so the 3 s below are more than the whole way from 1 to 0.
    EXPECT_NEAR(Camera().ZoomFraction(), before - 0.3f, 0.05f);
    const float near = Camera().ZoomFraction();
    RunFor(0.5);
    EXPECT_EQ(Camera().ZoomFraction(), near);

    Hold("ZoomIn", 3);
    EXPECT_EQ(Camera().ZoomFraction(), 0);
    EXPECT_LT(glm::distance(Place(), vec2(Camera().ZoomCenterPos)), 0.01f);
    Hold("ZoomOut", 3);
    EXPECT_EQ(Camera().ZoomFraction(), 1);
    Hold("ZoomOut", 0.2);
    EXPECT_EQ(Camera().ZoomFraction(), 1) << "there is no farther";
}

TEST_F(ZoomButtons, DoNothingWhileTheHouseShowsSomething) {
    const float before = Camera().ZoomFraction();
    house->DisableInput();
    Hold("ZoomIn", 0.5);
    EXPECT_EQ(Camera().ZoomFraction(), before);
}

}
