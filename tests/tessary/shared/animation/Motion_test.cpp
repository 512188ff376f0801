#include "engine/drawing/SpriteRenderer.h"
#include "engine/Stage.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/animation/motion/MoveToTargetAnimation.h"
#include "tessary/shared/animation/motion/RotateAnimation.h"
#include "tessary/shared/animation/motion/ScaleAnimation.h"
#include "tessary/shared/animation/motion/ShinySpriteWorld.h"

namespace Tessary::Shared {
namespace {

class MotionTest : public engine::Stage {
protected:
    /// A component with authored fields wakes with them.
    template <class T, class Author>
    T& Authored(Author author) {
        root.SetActive(false);
        T& component = root.Add<T>();
        Setter setter(author);
        component.Fields(setter);
        root.SetActive(true);
        return component;
    }

    struct Setter : engine::FieldVisitor {
        explicit Setter(std::function<void(std::string_view, void*)> author) : author(std::move(author)) {}
        void Visit(const char* name, const engine::FieldType&, void* value) override { author(name, value); }
        std::function<void(std::string_view, void*)> author;
    };
};

TEST_F(MotionTest, ANewScaleEndsTheOneBeforeWithoutItsCallback) {
    engine::TweenSlot id;
    int first = 0, second = 0;
    AnimationsHelper::Scale(root, id, vec3(2), 1, {.onEnd = {&root, [&] { ++first; }}});
    RunFor(0.5);
    AnimationsHelper::Scale(root, id, vec3(3), 0, {.delay = 5, .onEnd = {&root, [&] { ++second; }}});
    EXPECT_EQ(second, 1) << "without time it is done before it returns";
    RunFor(1);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(root.LocalScale(), vec3(3));
}

TEST_F(MotionTest, AMoverWaitsToBeAskedAndFindsTheWayBack) {
    root.SetLocalPosition({1, 0, 0});
    auto& mover = Authored<MoveToTargetAnimation>([](std::string_view name, void* value) {
        if (name == "targetLocalPosition") *static_cast<vec3*>(value) = {3, 0, 0};
        if (name == "moveTime") *static_cast<float*>(value) = 0.5f;
    });
    RunFor(1);
    EXPECT_EQ(root.LocalPosition().x, 1);
    EXPECT_EQ(mover.Animate(0, false), 0.5f);
    RunFor(0.6);
    EXPECT_EQ(root.LocalPosition().x, 3);
    mover.Animate(0, 1, true);
    RunFor(0.5);
    EXPECT_GT(root.LocalPosition().x, 1);
    RunFor(0.6);
    EXPECT_EQ(root.LocalPosition().x, 1);
}

TEST_F(MotionTest, PulsesAndTurnsWithoutEnd) {
    root.SetLocalScale(vec3(2));
    Authored<ScaleAnimation>([](std::string_view, void*) {});
    RunFor(10.5);
    EXPECT_NEAR(root.LocalScale().x, 2.2f, 0.01f);
    RunFor(0.5);
    EXPECT_NEAR(root.LocalScale().x, 2, 0.01f);
    Authored<RotateAnimation>([](std::string_view, void*) {});
    RunFor(3.25);
    EXPECT_NEAR((root.LocalRotation() * vec3(1, 0, 0)).y, 1, 0.06f);
}

class ShineTest : public MotionTest {
protected:
    ShineTest() {
        auto picture = std::make_shared<engine::Sprite>();
        // The right half of the texture, as high as it.
        picture->uvMin = {0.5f, 1};
        picture->uvMax = {1, 0};
        auto& renderer = root.Add<engine::SpriteRenderer>();
        renderer.sprite = Asset<engine::Sprite>(picture);
        renderer.material = engine::Material::WithShader("Shine");
        renderer.material->properties.Set(Offset, engine::vec4(2, 1, 0, 0));
    }
    ShinySpriteWorld& Shiny(bool isX, bool isY) {
        return Authored<ShinySpriteWorld>([=, this](std::string_view name, void* value) {
            if (name == "isXOffset") *static_cast<bool*>(value) = isX;
            if (name == "isYOffset") *static_cast<bool*>(value) = isY;
            if (name == "spriteRenderer")
                *static_cast<Ref<engine::SpriteRenderer>*>(value) = root.Find<engine::SpriteRenderer>();
        });
    }
    engine::vec4 Shown() { return root.Get<engine::SpriteRenderer>().properties.GetVector(Offset); }

    const engine::PropertyId Offset{"_ScrollTex_ST"};
};

TEST_F(ShineTest, SweepsFromOneSideOfTheSpriteToTheOther) {
    auto& shiny = Shiny(true, false);
    EXPECT_EQ(Shown(), engine::vec4(2, 1, 1, 0));
    int ends = 0;
    shiny.Shine(1, 0, {}, {&shiny, [&] { ++ends; }});
    RunFor(0.5);
    shiny.Shine(1, 0, {}, {&shiny, [&] { ends += 10; }});
    RunFor(1.1);
    EXPECT_EQ(Shown(), engine::vec4(2, 1, -2, 0));
    EXPECT_EQ(ends, 10) << "the first sweep was replaced";
    shiny.CancelShine();
    EXPECT_EQ(Shown(), engine::vec4(2, 1, 1, 0));
}

TEST_F(ShineTest, TwoAxesCallBackOnce) {
    auto& shiny = Shiny(true, true);
    EXPECT_EQ(Shown(), engine::vec4(2, 1, 1, -1));
    int ends = 0;
    shiny.Shine(0.5f, 0, {}, {&shiny, [&] { ++ends; }});
    RunFor(1);
    EXPECT_EQ(Shown(), engine::vec4(2, 1, -2, 1));
    EXPECT_EQ(ends, 1);
}

}
}
