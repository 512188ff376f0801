#include "engine/objects/Pool.h"

#include <gmock/gmock.h>

#include "engine/Stage.h"

namespace engine {
namespace {

class Ball : public Component {
public:
    bool isRolling = true;
    static inline vec3 enabledAt;

protected:
    void OnEnable() override { enabledAt = Object().Position(); }
};

class PoolTest : public Stage {
protected:
    static Ball& Template(std::string name, vec3 place) {
        SceneObject& object = SceneObject::Create(std::move(name));
        object.SetLocalPosition(place);
        Ball& ball = object.Add<Ball>();
        return ball;
    }
    Ball& red = Template("Red", {1, 2, 3});
    Ball& blue = Template("Blue", {4, 5, 6});
};

TEST_F(PoolTest, UsesWhatWasSwitchedOffAgainAsIfItWereNew) {
    Pool<Ball> pool;
    Ball& first = pool.Take(red, &root);
    Ball& second = pool.Take(red, &root);
    EXPECT_NE(&first, &second);
    EXPECT_THAT(pool.Used(), testing::ElementsAre(&first, &second));

    first.Object().SetLocalScale(0);
    first.Object().SetPosition({9, 9, 9});
    first.Object().SetActive(false);
    EXPECT_THAT(pool.Used(), testing::ElementsAre(&second));
    EXPECT_NE(&pool.Take(blue, &root), &first) << "it is a copy of another template";

    SceneObject& tray = SceneObject::Create("Tray");
    tray.SetPosition({10, 0, 0});
    EXPECT_EQ(&pool.Take(red, &tray), &first);
    EXPECT_EQ(Ball::enabledAt, vec3(11, 2, 3)) << "it is in place before it is switched on";
    EXPECT_EQ(first.Object().LocalScale(), vec3(1));
    EXPECT_EQ(first.Object().Parent(), &tray);

    first.Object().SetActive(false);
    pool.Take(red, &tray, {.position = {7, 7, 7}});
    EXPECT_EQ(Ball::enabledAt, vec3(7, 7, 7));
}

TEST_F(PoolTest, ElementsOfTheUserInterfaceGetTheirRectangleBackAndComeLast) {
    red.Object().SetPlacement({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .anchoredPosition = {3, 4}});
    root.SetPlacement({.sizeDelta = {800, 600}});
    Pool<Ball> pool;
    Ball& ball = pool.Take(red, &root);
    pool.Take(red, &root);
    ball.Object().SetPlacement({});
    ball.Object().SetActive(false);
    pool.Take(red, &root);
    EXPECT_EQ(ball.Object().Placement(), red.Object().Placement());
    EXPECT_EQ(ball.Object().SiblingIndex(), 1);
}

TEST_F(PoolTest, ATestOfItsOwnSaysWhatIsFree) {
    Pool<Ball> pool([](const Ball& ball) { return !ball.isRolling; });
    Ball& ball = pool.Take(red);
    ball.Object().SetActive(false);
    EXPECT_NE(&pool.Take(red), &ball);
    ball.isRolling = false;
    EXPECT_EQ(&pool.Take(red), &ball);
    EXPECT_TRUE(ball.Object().IsActive());
}

TEST_F(PoolTest, ForgetsWhatWentWithItsParent) {
    Pool<Ball> pool;
    SceneObject& tray = SceneObject::Create("Tray");
    Ball& ball = pool.Take(red, &tray);
    ball.Object().SetActive(false);
    tray.Destroy();
    const Ref<Ball> next = pool.Take(red, &root);
    EXPECT_NE(next, &ball) << "its tree is about to go";
    RunFrames(1);
    EXPECT_THAT(pool.Used(), testing::ElementsAre(next));
}

}
}
