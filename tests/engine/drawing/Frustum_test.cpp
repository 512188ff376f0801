// What lies outside the picture is left out, and nothing else.
#include "engine/drawing/Frustum.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/Stage.h"
#include "engine/ui/WorldLabel.h"

namespace engine {
namespace {

Asset<Sprite> Picture() {
    auto sprite = Sprite::FromTexture(Texture::Missing());
    sprite->size = {200, 100};
    sprite->pivot = {20, 130};  // held beside itself
    sprite->drawn = {{10, 5}, {170, 80}};
    return sprite;
}

struct Kind {
    const char* name;
    std::function<Renderer&(SceneObject&)> add;
};
void PrintTo(const Kind& kind, std::ostream* out) {
    *out << kind.name;
}

class FrustumTest : public Stage, public testing::WithParamInterface<Kind> {
protected:
    FrustumTest() {
        Window::Resize({1280, 720});
        camera.Object().SetPosition({0, 0, -10});
        camera.Object().SetLocalAngles({10, -20, 30});
    }
    mat4 ToClip() const { return camera.Projection() * camera.View(); }

    Camera& camera = SceneObject::Create("Eye").Add<Camera>();
};

TEST_P(FrustumTest, NothingIsLeftOutThatShows) {
    SceneObject& object = SceneObject::Create("Thing");
    Renderer& renderer = GetParam().add(object);
    RunFrames(5);
    int seen = 0, leftOut = 0;
    for (int i = 0; i < 2000; ++i) {
        camera.isOrthographic = i % 2 == 0;
        object.SetPosition({Random::Float(-15, 15), Random::Float(-15, 15), Random::Float(-5, 5)});
        object.SetLocalAngles({Random::Float(-60, 60), Random::Float(-60, 60), Random::Float(0, 360)});
        object.SetLocalScale({Random::Float(-2, 2), Random::Float(0.2f, 2), 1});
        DrawList list;
        list.camera = &camera;
        renderer.Draw(list, {});
        const bool shows = std::ranges::any_of(list.Vertices(), [&](const Vertex& vertex) {
            const vec4 place = ToClip() * vec4(vertex.position, 1);
            return std::abs(place.x) < place.w && std::abs(place.y) < place.w;
        });
        const bool reaches = renderer.ReachesInto(Frustum(ToClip()));
        ASSERT_TRUE(reaches || !shows) << "case " << i;
        seen += shows;
        leftOut += !reaches;
    }
    EXPECT_GT(seen, 100);
    EXPECT_GT(leftOut, 500);
}

INSTANTIATE_TEST_SUITE_P(Of, FrustumTest,
                         testing::Values(Kind{"Sprites",
                                              [](SceneObject& object) -> Renderer& {
                                                  auto& renderer = object.Add<SpriteRenderer>();
                                                  renderer.sprite = Picture();
                                                  renderer.flipX = true;
                                                  return renderer;
                                              }},
                                         Kind{"StretchedSprites",
                                              [](SceneObject& object) -> Renderer& {
                                                  auto& renderer = object.Add<SpriteRenderer>();
                                                  renderer.sprite = Picture();
                                                  renderer.size = {1, 4};
                                                  return renderer;
                                              }},
                                         Kind{"Skeletons",
                                              [](SceneObject& object) -> Renderer& {
                                                  auto& renderer = object.Add<SkeletonRenderer>();
                                                  renderer.rig = Asset<SkeletonData>::Load("animals/hopsels");
                                                  return renderer;
                                              }},
                                         Kind{"Meshes",
                                              [](SceneObject& object) -> Renderer& {
                                                  auto& renderer = object.Add<MeshRenderer>();
                                                  renderer.mesh = {
                                                      .vertices = {{1, 0, 0}, {4, 1, 2}, {0, 2, -1}},
                                                      .uvs = {},
                                                      .triangles = {0, 1, 2}};
                                                  return renderer;
                                              }},
                                         Kind{"Lines",
                                              [](SceneObject& object) -> Renderer& {
                                                  auto& renderer = object.Add<LineRenderer>();
                                                  renderer.points = {{-3, 0, 0}, {3, 0.5f, 0}, {-3, 0.6f, 0}};
                                                  renderer.look.startWidth = 1;
                                                  return renderer;
                                              }},
                                         Kind{"Particles",
                                              [](SceneObject& object) -> Renderer& {
                                                  auto& renderer = object.Add<ParticleSystem>();
                                                  renderer.settings.sprite = Picture();
                                                  renderer.settings.bursts = {{0, 5, 5}};
                                                  renderer.settings.lifetime = {1e6f, 1e6f};
                                                  renderer.settings.speed = {5, 10};
                                                  renderer.settings.size = {0.5f, 2};
                                                  renderer.settings.sizeOverLife =
                                                      Curve::Line({0, 3}, {1, 3});
                                                  renderer.Play();
                                                  return renderer;
                                              }},
                                         Kind{"Texts",
                                              [](SceneObject& object) -> Renderer& {
                                                  auto& renderer = object.Add<WorldLabel>();
                                                  renderer.SetText("Berrinos");
                                                  renderer.SetFontSize(80);
                                                  return renderer;
                                              }}),
                         [](const auto& info) { return info.param.name; });

TEST_F(FrustumTest, ALineAcrossThePictureIsSeenThoughItsPointsAreNot) {
    auto& line = root.Add<LineRenderer>();
    line.points = {{-90, 0, 0}, {90, 0, 0}};
    DrawList list;
    RenderQueue::Fill(camera, list);
    EXPECT_FALSE(list.Vertices().empty());
}

/// A mask outside the picture still hides what is seen only inside of it.
TEST_F(FrustumTest, MasksActFromOutside) {
    const auto add = [&](vec3 place) -> SceneObject& {
        SceneObject& object = SceneObject::Create("Thing", &root);
        object.SetPosition(place);
        return object;
    };
    add({50, 0, 0}).Add<SpriteMask>().sprite = Picture();
    auto& inside = add({0, 0, 0}).Add<SpriteRenderer>();
    auto& outside = add({0, 0, 0}).Add<SpriteRenderer>();
    inside.sprite = outside.sprite = Picture();
    inside.mask = MaskTest::VisibleInside;
    outside.mask = MaskTest::VisibleOutside;
    DrawList list;
    RenderQueue::Fill(camera, list);
    std::vector<MaskTest> drawn;
    for (const DrawList::Batch& batch : list.Batches())
        if (!batch.state.isMask) drawn.push_back(batch.state.mask);
    EXPECT_EQ(drawn, (std::vector{MaskTest::VisibleInside, MaskTest::VisibleOutside}));
    EXPECT_TRUE(list.Batches().front().state.isMask);
}

}
}
