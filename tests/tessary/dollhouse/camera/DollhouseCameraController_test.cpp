/*
 * Checks the camera from two sides: how it moves while a finger slides, and what it shows when
 * sent to the corners of the world. For the first, Pan plays the same slide at a given frame rate
 * and returns the camera's horizontal step for every frame, whose order and sum are then compared.
 * For the second, frames drawn in an offscreen window are read back and searched for the
 * background colour.
 */
#include "tessary/dollhouse/camera/DollhouseCameraController.h"

#include <numeric>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "tessary/dollhouse/HouseStage.h"

using engine::Touches;

namespace Tessary::Dollhouse {

class HouseCamera : public HouseStage {
protected:
    DollhouseCameraController& Controller() const { return house->CameraController(); }
    engine::Camera& Eye() const { return Controller().GetCamera(); }

    /// From each frame to the next while a finger slides over the sky and then rests for a moment.
    std::vector<float> Pan(int framesPerSecond) const {
        constexpr vec2 START{900, 690};
        constexpr float WAY = -400;
        Controller().SetOrthoSizeFraction(0.4f);
        Controller().MoveToPosition({0, 10, 0}, 0);
        Touches::Press(1, START);
        std::vector<float> steps;
        for (int frame = 1; frame <= framesPerSecond; ++frame) {
            // The slide fills the first half of the second, the rest the other half: at 30 frames
            // a second the share reaches 1 in frame 15, at 60 in frame 30.
            const float share =
                std::min(2.0f * static_cast<float>(frame) / static_cast<float>(framesPerSecond), 1.0f);
            const float before = Eye().Object().Position().x;
            engine::Frame::Run(1.0 / framesPerSecond);
            Touches::Move(1, START + vec2(WAY * share, 0));
            steps.push_back(Eye().Object().Position().x - before);
        }
        Touches::Release(1);
        // Frames without a finger, so that the next Pan doesn't start inside this touch.
        RunFrames(3);
        return steps;
    }
};

/// It gains speed while the finger slides and loses it again, without a jerk.
TEST_F(HouseCamera, FollowsTheFingerAlikeAtAnyFrameRate) {
    Enter(1);
    std::vector<float> ways;
    for (const int framesPerSecond : {30, 60}) {
        const std::vector<float> steps = Pan(framesPerSecond);
        const auto fastest = std::ranges::max_element(steps);
        EXPECT_TRUE(std::is_sorted(steps.begin(), fastest)) << framesPerSecond;
        EXPECT_TRUE(std::is_sorted(fastest, steps.end(), std::greater())) << framesPerSecond;
        ways.push_back(std::accumulate(steps.begin(), steps.end(), 0.0f));
    }
    // Two cameras that never move would agree as well, so a least distance is asked for first.
    EXPECT_GT(ways[0], 4);
    EXPECT_NEAR(ways[0], ways[1], 0.01f);
}

/// Whatever is not covered by the world shows in a colour that nothing else has.
TEST_F(HouseCamera, SeesNoEndOfTheWorld) {
    std::string error;
    ASSERT_TRUE(engine::Window::Open({.size = {320, 240}, .isOffscreen = true}, error)) << error;
    Enter(1);
    // Buttons and pictures drawn over the world would hide its gaps.
    for (const auto* canvas : engine::Scenes::FindAll<engine::Canvas>()) canvas->Object().SetActive(false);
    Eye().background = {1, 0, 1, 1};
    for (const engine::ivec2 screen : {engine::ivec2(320, 240), {320, 180}, {400, 180}}) {
        engine::Window::Resize(screen);
        RunFrames(2);
        for (const float zoom : {0.0f, 1.0f})
            for (const vec3 corner : {vec3(-99, -99, 0), {99, -99, 0}, {-99, 99, 0}, {99, 99, 0}}) {
                Controller().SetOrthoSizeFraction(zoom);
                Controller().MoveToPosition(corner, 0);
                RunFrames(1);
                const engine::Picture picture = engine::GraphicsDevice::ReadFrame();
                ASSERT_EQ(picture.size, screen);
                int holes = 0;
                // Four bytes a pixel; the margins around 255 and 0 accept a magenta that isn't
                // exact.
                for (std::size_t i = 0; i < picture.rgba.size(); i += 4)
                    holes += picture.rgba[i] > 250 && picture.rgba[i + 1] < 5 && picture.rgba[i + 2] > 250;
                EXPECT_EQ(holes, 0) << screen.x << " x " << screen.y << " at zoom " << zoom
                                    << " in the corner " << corner.x << " " << corner.y;
            }
    }
}

}
