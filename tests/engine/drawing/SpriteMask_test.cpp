#include "engine/drawing/SpriteMask.h"

#include "engine/drawing/Pixels.h"
#include "engine/drawing/SortingGroup.h"

namespace engine {
namespace {

const Color Red{1, 0, 0, 1};
const Color Green{0, 1, 0, 1};

class SpriteMaskTest : public PixelStage {
protected:
    /// A hole of one unit.
    static SpriteMask& AddMask(vec2 position, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("Mask", parent);
        object.SetPosition({position, 0});
        object.SetLocalScale(100);
        auto& mask = object.Add<SpriteMask>();
        mask.sprite = White();
        return mask;
    }
};

TEST_F(SpriteMaskTest, SeveralMasksAddUp) {
    AddSquare({-2.5f, 0, 0}, 4, Red).mask = MaskTest::VisibleInside;
    AddSquare({2.5f, 0, 0}, 4, Green).mask = MaskTest::VisibleOutside;
    for (const float x : {-3.5f, -1.5f, 1.5f, 3.5f}) AddMask({x, 0});
    RunFrames(1);
    EXPECT_EQ(ColorAt({-3.5f, 0}), "r");
    EXPECT_EQ(ColorAt({-2.5f, 0}), "");
    EXPECT_EQ(ColorAt({-1.5f, 0}), "r");
    EXPECT_EQ(ColorAt({1.5f, 0}), "");
    EXPECT_EQ(ColorAt({2.5f, 0}), "g");
    EXPECT_EQ(ColorAt({3.5f, 0}), "");
}

TEST_F(SpriteMaskTest, ARangeLetsThroughWhatLiesBetweenItsEnds) {
    for (const int order : {4, 5, 6}) {
        SpriteRenderer& square = AddSquare({static_cast<float>(order - 5) * 2, 0, 0}, 2, Red);
        square.order = order;
        square.mask = MaskTest::VisibleInside;
        AddMask({square.Object().Position()}).SetRange(4, 6);
    }
    RunFrames(1);
    EXPECT_EQ(ColorAt({-2, 0}), "");
    EXPECT_EQ(ColorAt({0, 0}), "r");
    EXPECT_EQ(ColorAt({2, 0}), "");
}

TEST_F(SpriteMaskTest, ActsOnlyInsideItsGroup) {
    SceneObject& bathing = SceneObject::Create("Bathing");
    bathing.Add<SortingGroup>();
    AddSquare({0, 0, 0}, 4, Green, &bathing).mask = MaskTest::VisibleOutside;
    AddMask({0, 0}, &bathing);

    SceneObject& neighbour = SceneObject::Create("Neighbour");
    neighbour.Add<SortingGroup>().order = -1;
    AddSquare({0, 0, 0}, 4, Red, &neighbour).mask = MaskTest::VisibleOutside;
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 0}), "r");
    EXPECT_EQ(ColorAt({1, 0}), "g");
}

TEST_F(SpriteMaskTest, GoesOnWorkingWithMoreMasksThanThereAreLevels) {
    for (int i = 0; i < 300; ++i) {
        SceneObject& group = SceneObject::Create("Group");
        group.Add<SortingGroup>().order = i;
        AddSquare({0, 0, 0}, 4, i == 299 ? Green : Red, &group).mask = MaskTest::VisibleInside;
        AddMask({i == 299 ? 1 : -1, 0}, &group);
    }
    RunFrames(1);
    EXPECT_EQ(ColorAt({-1, 0}), "r");
    EXPECT_EQ(ColorAt({1, 0}), "g");
}

}
}
