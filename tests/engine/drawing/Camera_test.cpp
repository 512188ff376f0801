#include "engine/drawing/Pixels.h"

namespace engine {
namespace {

const Color Red{1, 0, 0, 1};
const Color Green{0, 1, 0, 1};

class CameraTest : public PixelStage {};

TEST_F(CameraTest, SeesXToTheRightYUpAndZAway) {
    for (const bool isOrthographic : {true, false}) {
        camera->isOrthographic = isOrthographic;
        const vec3 centre = camera->WorldToViewport({0, 0, 0});
        EXPECT_TRUE(AreSame(centre, vec3(0.5f, 0.5f, 10)));
        EXPECT_GT(camera->WorldToViewport({1, 0, 0}).x, 0.5f);
        EXPECT_GT(camera->WorldToViewport({0, 1, 0}).y, 0.5f);
        EXPECT_GT(camera->WorldToViewport({0, 0, 1}).z, 10);
    }
}

TEST_F(CameraTest, ConversionsAgreeWithEachOther) {
    camera->Object().SetPosition({3, 4, -20});
    camera->Object().SetLocalAngles({20, 30, 10});
    const vec3 point(1, 2, 3);
    for (const bool isOrthographic : {true, false}) {
        camera->isOrthographic = isOrthographic;
        const vec3 onScreen = camera->WorldToScreen(point);
        EXPECT_LT(glm::distance(camera->ScreenToWorld(onScreen), point), 1e-4f);
        EXPECT_LT(glm::distance(camera->ViewportToWorld(camera->WorldToViewport(point)), point), 1e-4f);
        const Ray ray = camera->ScreenToRay(onScreen);
        EXPECT_LT(glm::length(glm::cross(point - ray.origin, ray.direction)), 1e-4f);
        // What is drawn agrees with what is converted.
        const vec4 clip = camera->Projection() * camera->View() * vec4(point, 1);
        const vec2 drawn = (vec2(clip) / clip.w * 0.5f + 0.5f) * vec2(Screen::Size());
        EXPECT_LT(glm::distance(drawn, vec2(onScreen)), 1e-2f);
    }
}

TEST_F(CameraTest, SeveralDrawTheirLayersOverEachOther) {
    SceneObject& other = SceneObject::Create("Other");
    other.SetPosition({100, 0, -10});
    auto& second = other.Add<Camera>();
    second.size = 5;
    second.order = 1;
    second.clearMode = ClearMode::Nothing;
    second.layers = SceneObject::LayerBit("UI");
    AddSquare({0, 0, 0}, 2, Red);
    AddSquare({101, 0, 0}, 2, Green).Object().SetLayer("UI");
    AddSquare({99, 0, 0}, 2, Green);
    RunFrames(1);
    EXPECT_EQ(ColorAt({-0.5f, 0}), "r");
    EXPECT_EQ(ColorAt({0.5f, 0}), "g");

    second.clearMode = ClearMode::Color;
    second.background = {0, 0, 1, 1};
    RunFrames(1);
    EXPECT_EQ(ColorAt({-0.5f, 0}), "b");
}

TEST_F(CameraTest, TheMainOneIsFoundByItsTag) {
    EXPECT_EQ(Camera::Main(), camera);
    camera->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

}
}
