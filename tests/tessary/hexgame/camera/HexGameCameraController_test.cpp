#include "tessary/hexgame/camera/HexGameCameraController.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "tessary/hexgame/effects/EffectStage.h"

namespace Tessary::HexGame {

class BoardCamera : public EffectStage {
protected:
    static HexGameCameraController& Camera(float targetAspect) {
        return Authored<HexGameCameraController>(
            R"({ "position": [0, 0, -16], "Camera": {}, "HexGameCameraController": { "sceneCamera": "#", "targetFieldOfView": 20, "maxTargetFieldOfView": 30, "cameraBottomPos": 0.2, "targetAspect": )" +
            std::to_string(targetAspect) + " } }");
    }
    static vec3 PlaceOf(const HexGameCameraController& camera) { return camera.Object().Position(); }
};

TEST_F(BoardCamera, NarrowScreensSeeMoreUpToAMaximum) {
    const float aspect = root.Add<engine::Camera>().Aspect();
    const struct {
        float share;
        float fieldOfView;
    } rows[] = {{0.5f, 20}, {1, 20}, {1.25f, 25}, {2, 30}};
    for (const auto& [share, fieldOfView] : rows)
        EXPECT_NEAR(Camera(aspect * share).SceneCamera().fieldOfView, fieldOfView, 1e-3) << share;
}

TEST_F(BoardCamera, FitsAScreenThatChangedWhileItWasOff) {
    engine::Window::Resize({1600, 800});
    auto& camera = Camera(2);
    camera.Object().SetActive(false);
    engine::Window::Resize({1000, 800});
    camera.Object().SetActive(true);
    EXPECT_EQ(camera.SceneCamera().fieldOfView, 30);
}

TEST_F(BoardCamera, AKapThatLandsShakesItOnce) {
    auto& camera = Camera(1);
    RunFrames(1);
    camera.SetHitBottomShake(0.1f);
    RunFor(0.1);
    EXPECT_NEAR(PlaceOf(camera).y, -0.2f, 0.05);
    EXPECT_LE(std::abs(PlaceOf(camera).x), 0.2f);
    camera.SetHitBottomShake(0.1f);
    RunFrames(1);
    EXPECT_LT(PlaceOf(camera).y, -0.1f) << "a second one begins where the first one was";
    RunFor(0.25);
    EXPECT_EQ(PlaceOf(camera), vec3(0, 0, -16));

    camera.SetCameraShake(CameraShakeType::Random, 0.3f, 0.2f);
    RunFor(0.15);
    EXPECT_NE(PlaceOf(camera), vec3(0, 0, -16));
    RunFor(0.1);
    EXPECT_EQ(PlaceOf(camera), vec3(0, 0, -16));
}

}
