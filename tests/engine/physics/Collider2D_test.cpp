#include "engine/physics/Collider2D.h"

#include <gmock/gmock.h>

#include "engine/Authored.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/FallingBody.h"
#include "engine/physics/Physics.h"
#include "engine/Stage.h"

namespace engine {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Collider2DTest : public Stage {
protected:
    template <class T = BoxCollider2D>
    T& Make(std::string name, vec3 position = vec3(0), SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(std::move(name), parent ? parent : &root);
        object.SetPosition(position);
        return object.Add<T>();
    }
    static std::vector<std::string> NamesAt(vec2 point, std::size_t limit = 10) {
        std::vector<std::string> names;
        for (const Collider2D* collider : Physics::CollidersAt(point, limit))
            names.push_back(collider->Object().name);
        return names;
    }
};

/// Writes down what it is told.
class Diary : public Component {
public:
    std::vector<std::string> lines;
    std::function<void(const Contact&)> onBegan;

protected:
    void OnContactBegan(const Contact& contact) override {
        lines.push_back((contact.isSolid ? "met " : "entered ") + contact.other->Object().name);
        if (onBegan) onBegan(contact);
    }
    void OnContactStayed(const Contact& contact) override {
        lines.push_back("still " + contact.other->Object().name);
    }
};

}

TEST_F(Collider2DTest, IsFoundWhereItWentAfterItsBoundsWereAsked) {
    auto& box = Make("Box");
    EXPECT_THAT(NamesAt({0, 0}), ElementsAre("Box"));
    box.Object().SetPosition({5, 0, 0});
    EXPECT_EQ(box.WorldBounds().Centre().x, 5);
    EXPECT_THAT(NamesAt({5, 0}), ElementsAre("Box"));
}

TEST_F(Collider2DTest, IsFoundByARayAtItsOwnDepth) {
    Make("Near", {1, 0, 0});
    Make("Far", {3, 0, 20});
    Make("Behind", {-1, 0, -20});
    const Ray ray{.origin = {0, 0, -10}, .direction = {0.1f, 0, 1}};
    std::vector<std::string> names;
    for (const Collider2D* collider : Physics::CollidersAlong(ray)) names.push_back(collider->Object().name);
    EXPECT_THAT(names, ElementsAre("Near", "Far"));
}

TEST_F(Collider2DTest, ShapesHoldThePointsInsideThem) {
    auto& box = Authored<Collider2D>(R"({ "BoxCollider2D": { "size": [2, 1], "offset": [1, 0] } })");
    EXPECT_TRUE(box.Contains(vec2(1.9f, 0.4f)));
    EXPECT_FALSE(box.Contains(vec2(-0.1f, 0)));
    box.Object().SetLocalAngles({0, 0, 90});
    EXPECT_TRUE(box.Contains(vec2(0.4f, 1.9f)));

    auto& capsule = Make<CapsuleCollider2D>("Capsule");
    capsule.SetSize({1, 3});
    EXPECT_TRUE(capsule.Contains(vec2(0, 1.49f)));
    EXPECT_FALSE(capsule.Contains(vec2(0.45f, 1.4f))) << "its ends are round";
    capsule.Object().SetLocalScale({4, 1, 1});
    EXPECT_TRUE(capsule.Contains(vec2(1.9f, 0))) << "what is wide now has its round ends at the sides";
    EXPECT_FALSE(capsule.Contains(vec2(1.9f, 1.4f)));

    // A room like an L, its corners against the clock.
    auto& room = Make<PolygonCollider2D>("Room");
    room.SetPath({{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 3}, {0, 3}});
    for (const vec2 inside : {vec2(3.5f, 0.5f), vec2(0.5f, 2.5f), vec2(0.5f, 0.5f)})
        EXPECT_TRUE(room.Contains(inside));
    EXPECT_FALSE(room.Contains(vec2(2, 2)));
    EXPECT_EQ(room.WorldBounds().max, vec3(4, 3, 0));
}

TEST_F(Collider2DTest, AnswersAreRightForThisInstant) {
    SceneObject& parent = SceneObject::Create("Parent", &root);
    auto& box = Make("Box", vec3(0), &parent);
    EXPECT_THAT(NamesAt({5, 0}), IsEmpty());
    parent.SetPosition({5, 0, 0});
    EXPECT_THAT(NamesAt({5, 0}), ElementsAre("Box"));
    EXPECT_EQ(box.WorldBounds().Centre(), vec3(5, 0, 0));

    parent.SetLocalScale(0);
    EXPECT_THAT(NamesAt({5, 0}), IsEmpty()) << "what is scaled to nothing holds no point";
    EXPECT_EQ(box.WorldBounds().Centre(), vec3(5, 0, 0)) << "but it still is somewhere";
    parent.SetLocalScale(1);
    box.SetEnabled(false);
    EXPECT_THAT(NamesAt({5, 0}), IsEmpty());
}

TEST_F(Collider2DTest, TheFrontMostIsFoundFirstAndTheLimitKeepsIt) {
    Make("Room", {0, 0, -5});  // nearest, but it draws nothing
    const auto draws = [this](const char* name, float depth, int order, SceneObject* parent = nullptr) {
        SceneObject& object = Make(name, {0, 0, depth}, parent).Object();
        object.Add<SpriteRenderer>().order = order;
        return &object;
    };
    draws("Far", 2, 0);
    draws("Near", 1, 0);
    draws("Lifted", 3, 1);
    SceneObject* group = draws("Group", 4, 0);
    group->Add<SortingGroup>().order = 2;
    draws("InGroup", 9, -5, group);
    EXPECT_THAT(NamesAt({0, 0}), ElementsAre("InGroup", "Group", "Lifted", "Near", "Far", "Room"));
    EXPECT_THAT(NamesAt({0, 0}, 2), ElementsAre("InGroup", "Group"));
}

TEST_F(Collider2DTest, AnAreaWithoutAPictureLiesWhereItsOwnerIsDrawn) {
    Make("Wall").Object().Add<SpriteRenderer>().order = 1;
    SceneObject& chest = SceneObject::Create("Chest", &root);
    chest.Add<SortingGroup>().order = 2;
    SceneObject& flight = SceneObject::Create("Flight", &chest);
    Make("InGroup", vec3(0), &chest);
    flight.Add<SpriteRenderer>();
    Make("Lid", vec3(0), &flight);
    SceneObject& carpet = SceneObject::Create("Carpet", &root);
    carpet.Add<SpriteRenderer>();
    Make("Fringe", vec3(0), &carpet);
    EXPECT_THAT(NamesAt({0, 0}), ElementsAre("Lid", "InGroup", "Wall", "Fringe"));
}

TEST_F(Collider2DTest, BothSidesHearOfAContact) {
    auto& item = Make("Item");
    item.isTrigger = true;
    Make("Wall");  // lies on the item, but neither of them can move
    auto& animal = Make("Animal", {5, 0, 0});
    animal.canMove = true;
    auto& itemDiary = item.Object().Add<Diary>();
    auto& animalDiary = animal.Object().Add<Diary>();
    RunFrames(1);
    EXPECT_THAT(itemDiary.lines, IsEmpty());

    animal.Object().SetPosition({0.5f, 0, 0});
    RunFrames(2);
    EXPECT_THAT(animalDiary.lines, ElementsAre("entered Item", "met Wall", "still Item", "still Wall"));
    EXPECT_THAT(itemDiary.lines, ElementsAre("entered Animal", "still Animal"));

    animalDiary.lines.clear();
    animal.Object().SetActive(false);
    animal.Object().SetActive(true);
    RunFrames(1);
    EXPECT_THAT(animalDiary.lines, ElementsAre("entered Item", "met Wall"))
        << "who comes back meets everybody anew";
}

TEST_F(Collider2DTest, AHandlerMayDestroyEitherSide) {
    for (const bool destroysItself : {true, false}) {
        auto& animal = Make("Animal");
        animal.canMove = true;
        auto& first = Make("First");
        Make("Second");
        auto& diary = animal.Object().Add<Diary>();
        auto& otherDiary = first.Object().Add<Diary>();
        const Ref<Diary> kept(diary), keptOther(otherDiary);
        diary.onBegan = [&](const Contact& contact) {
            (destroysItself ? contact.own : contact.other)->Object().DestroyNow();
        };
        RunFrames(1);
        EXPECT_NE(static_cast<bool>(kept), destroysItself);
        EXPECT_EQ(static_cast<bool>(keptOther), destroysItself);
        if (keptOther) EXPECT_THAT(keptOther->lines, IsEmpty());
        if (kept) kept->Object().DestroyNow();
        for (Collider2D* left : Physics::CollidersAt({0, 0})) left->Object().DestroyNow();
    }
}

TEST_F(Collider2DTest, ABodyFallsUntilItIsKinematic) {
    SceneObject& coin = SceneObject::Create("Coin", &root);
    auto& body = coin.Add<FallingBody>();
    body.mass = 2;
    body.Push({2, 10});
    RunFor(1);
    EXPECT_NEAR(coin.Position().x, 1, 1e-3);
    EXPECT_NEAR(coin.Position().y, 5 - 9.81f / 2, 0.1f);
    body.SetKinematic(true);
    const vec3 rest = coin.Position();
    RunFor(0.5);
    EXPECT_EQ(coin.Position(), rest);
}

}
