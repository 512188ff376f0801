#include "engine/Stage.h"

namespace engine {
namespace {

using PlaceTest = Stage;

#define EXPECT_NEAR_VECTOR(a, b) \
    EXPECT_LT(glm::length(vec3(a) - vec3(b)), 1e-4f) << (a).x << " " << (a).y << " " << (a).z

TEST_F(PlaceTest, ReparentingKeepsThePoseInTheWorldOrTheLocalValues) {
    root.SetPosition({5, 1, 0});
    root.SetLocalAngles({0, 0, 90});
    root.SetLocalScale(2);
    SceneObject& thing = SceneObject::Create("Thing");
    thing.SetPosition({1, 2, 3});
    thing.SetParent(&root);
    EXPECT_NEAR_VECTOR(thing.Position(), vec3(1, 2, 3));
    EXPECT_NEAR_VECTOR(thing.LocalScale(), vec3(0.5f));
    EXPECT_NEAR_VECTOR(thing.LocalAngles(), vec3(0, 0, 270));
    const vec3 local = thing.LocalPosition();
    thing.SetParent(nullptr, Keep::LocalValues);
    EXPECT_NEAR_VECTOR(thing.Position(), local);
}

TEST_F(PlaceTest, ZeroScaleNeverMakesNaN) {
    root.SetLocalScale({1, 0, 0});
    SceneObject& thing = SceneObject::Create("Thing");
    thing.SetPosition({1, 2, 3});
    thing.SetParent(&root);
    const vec3 place =
        root.ToLocal({4, 5, 6}) + thing.Position() + thing.LocalScale() + thing.LocalPosition();
    EXPECT_TRUE(std::isfinite(place.x + place.y + place.z));
    root.SetLocalScale(1);
    EXPECT_EQ(thing.LocalScale(), vec3(1));
}

TEST_F(PlaceTest, AnglesComeBackBetween0And360) {
    for (const vec3 angles : {vec3(30, 0, 0), {300, 0, 0}, {0, 200, 0}, {10, 20, 30}, {350, 340, 330}}) {
        root.SetLocalAngles(angles);
        EXPECT_NEAR_VECTOR(root.LocalAngles(), angles);
    }
}

TEST_F(PlaceTest, RectanglesAnswerForThisInstant) {
    root.SetPlacement({.sizeDelta = {800, 600}});
    SceneObject& panel = SceneObject::Create("Panel", &root);
    panel.SetPlacement(
        {.anchorMin = {0, 0}, .anchorMax = {1, 0}, .pivot = {0.5f, 0}, .sizeDelta = {-100, 50}});
    EXPECT_EQ(panel.LocalRect().size, vec2(700, 50));
    EXPECT_NEAR_VECTOR(panel.WorldCorners()[0], vec3(-350, -300, 0));

    root.SetRectSize({400, 200});
    EXPECT_EQ(panel.LocalRect().size, vec2(300, 50));

    panel.SetInsetFromEdge(Edge::Top, 10, 20);
    EXPECT_NEAR_VECTOR(panel.WorldCorners()[1], vec3(-150, 90, 0));
    panel.SetPosition({0, 0, 0});
    EXPECT_NEAR_VECTOR(panel.Position(), vec3(0));
}

TEST_F(PlaceTest, SizeChangesAreReportedOnceAFrame) {
    class Watcher : public Component {
    public:
        int changes = 0;

    protected:
        void OnRectChanged() override { ++changes; }
    };
    root.SetPlacement({.sizeDelta = {800, 600}});
    SceneObject& panel = SceneObject::Create("Panel", &root);
    panel.SetPlacement({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {0, 0}});
    auto& watcher = panel.Add<Watcher>();
    RunFrames(2);
    EXPECT_EQ(watcher.changes, 0);
    root.SetRectSize({400, 600});
    root.SetRectSize({300, 600});
    RunFrames(2);
    EXPECT_EQ(watcher.changes, 1);
}

}
}
