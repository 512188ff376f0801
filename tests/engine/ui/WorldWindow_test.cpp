#include "engine/ui/WorldWindow.h"

#include "engine/drawing/Pixels.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/ui/Canvas.h"

namespace engine {

class WorldWindows : public PixelStage {
protected:
    static constexpr vec3 FarAway{50, 0, 0};

    /// In the upper right quarter of the screen.
    WorldWindow& window = []() -> WorldWindow& {
        SceneObject& object =
            SceneObject::Create("Window", &SceneObject::Create("Canvas").Add<Canvas>().Object());
        object.SetPlacement({.anchorMin = vec2(0.5f), .anchorMax = vec2(1), .sizeDelta = vec2(0)});
        return object.Add<WorldWindow>();
    }();
};

TEST_F(WorldWindows, ShowOneThingAndNothingBeforeIt) {
    SceneObject& thing = SceneObject::Create("Thing");
    thing.SetPosition(FarAway);
    AddSquare(FarAway, 2, {1, 0, 0, 1}, &thing);
    AddSquare(FarAway - vec3(0, 0, 1), 2, {0, 0, 1, 1});
    RunFrames(1);
    EXPECT_EQ(ColorAt({2.5f, 2.5f}), "") << "it looks at nothing yet";

    window.LookAt(thing, FarAway, vec2(4));
    RunFrames(1);
    EXPECT_EQ(ColorAt({2.5f, 2.5f}), "r");
    EXPECT_EQ(ColorAt({3.6f, 3.6f}), "r");
    EXPECT_EQ(ColorAt({4.4f, 4.4f}), "") << "half of the window is empty";
    EXPECT_EQ(ColorAt({-2.5f, -2.5f}), "");

    thing.Destroy();
    RunFrames(2);
    EXPECT_EQ(ColorAt({2.5f, 2.5f}), "");
}

TEST_F(WorldWindows, KeepTheMasksOfTheWorld) {
    SceneObject& thing = SceneObject::Create("Thing");
    thing.SetPosition(FarAway);
    AddSquare(FarAway, 4, {1, 0, 0, 1}, &thing).mask = MaskTest::VisibleInside;
    SceneObject& half = SceneObject::Create("LeftHalf", &thing);
    half.SetPosition(FarAway - vec3(1, 0, 0));
    half.SetLocalScale({2 * Sprite::PixelsPerUnit, 4 * Sprite::PixelsPerUnit, 1});
    half.Add<SpriteMask>().sprite = White();

    window.LookAt(thing, FarAway, vec2(4));
    RunFrames(1);
    EXPECT_EQ(ColorAt({1.5f, 2.5f}), "r");
    EXPECT_EQ(ColorAt({3.5f, 2.5f}), "");
}

}
