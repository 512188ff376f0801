#include "engine/animation/Animator.h"

#include <gmock/gmock.h>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/Stage.h"

using namespace engine;

namespace {

enum class Side { Left, Right };

/// Notes what clips ask for.
class Cannon : public Component {
public:
    void Load() { heard += "load "; }
    void Shoot(Side side) { heard += side == Side::Left ? "left " : "right "; }
    std::string Heard() { return std::exchange(heard, ""); }

    std::string heard;
};
const Registered<Cannon> registered{
    Registered<Cannon>("Cannon").Calls("Load", &Cannon::Load).Calls("Shoot", &Cannon::Shoot)};

Keys<vec2> Line(float length, vec2 to) {
    return {{{0, vec2(0), Ease::Linear}, {length, to, Ease::Linear}}};
}

class Animators : public Stage {
protected:
    Animators() {
        auto set = std::make_shared<ClipSet>();
        set->targets = {"", "Door"};
        Clip open{"Open", 1, false, {}, {{0, "Load", ""}, {1, "Shoot", "Right"}}};
        open.parts.push_back({1, Line(1, {4, 0}), {}, {}, {}, {}, {}});
        Clip swing{"Swing", 0.5f, true, {}, {{0.25f, "Load", ""}}};
        swing.parts.push_back({1, {}, {}, {{{0, vec2(2), Ease::Linear}}}, {}, {}, {}});
        Clip hide{"Hide", 0.5f, false, {}, {}};
        hide.parts.push_back({1, {}, {}, {}, {}, {{{0, false}}}, {}});
        set->layers = {{"", {open, swing}}, {"", {hide}}};
        set->switches = {{"isShut", 0, "Swing", "Open"}};

        door.SetLocalPosition({1, 1, 0});
        animator.clips = set;
    }

    SceneObject& door = SceneObject::Create("Door", &root);
    Cannon& cannon = root.Add<Cannon>();
    Animator& animator = root.Add<Animator>();
};

TEST_F(Animators, PlaysAClipOnceWithItsCallsAndKeepsTheLastPose) {
    animator.Play("Open");
    EXPECT_EQ(animator.Length("Open"), 1);
    RunFor(0.5);
    EXPECT_NEAR(door.LocalPosition().x, 3, 1e-3);
    EXPECT_EQ(cannon.Heard(), "load ");
    RunFor(0.5);
    EXPECT_EQ(cannon.Heard(), "right ");
    RunFor(1);
    EXPECT_NEAR(door.LocalPosition().x, 5, 1e-3);
    EXPECT_EQ(cannon.Heard(), "");

    animator.Play(Animator::EmptyState);
    RunFrames(1);
    EXPECT_EQ(door.LocalPosition(), vec3(1, 1, 0));
    EXPECT_EQ(animator.CurrentState(), "New State");
    door.SetLocalPosition({9, 9, 0});
    RunFrames(1);
    EXPECT_EQ(door.LocalPosition(), vec3(9, 9, 0)) << "what no clip moves is free";
}

TEST_F(Animators, TheLastMomentOfAClipCallsNobody) {
    animator.Play("Open", 0, 1);
    RunFrames(2);
    EXPECT_NEAR(door.LocalPosition().x, 5, 1e-3);
    EXPECT_EQ(cannon.Heard(), "");
}

TEST_F(Animators, StandsStillWithSpeedZeroAndWhileSwitchedOff) {
    animator.Play("Swing");
    animator.speed = 0;
    RunFor(1);
    EXPECT_EQ(cannon.Heard(), "");
    animator.speed = 1;
    RunFor(1);
    EXPECT_EQ(cannon.Heard(), "load load ");
    animator.SetEnabled(false);
    RunFor(1);
    animator.SetEnabled(true);
    EXPECT_EQ(animator.CurrentState(), "Swing");
    EXPECT_NEAR(animator.CurrentShare(), 2, 1e-3);
}

TEST_F(Animators, FadesFromOneStateToTheNextOnTheLayerThatHasIt) {
    animator.Play("Open", 0, 1);
    animator.Play("Hide", 1);
    RunFrames(1);
    EXPECT_FALSE(door.IsActive());
    animator.CrossFade("Swing", 0.2f);
    RunFor(0.1);
    EXPECT_NEAR(door.LocalPosition().x, 3, 1e-2);
    EXPECT_NEAR(door.LocalScale().x, 1.5f, 1e-2);
    RunFor(0.2);
    EXPECT_NEAR(door.LocalPosition().x, 1, 1e-4);
    EXPECT_EQ(animator.CurrentState(1), "Hide");
}

TEST_F(Animators, SwitchesChangeTheStateAtOnceAndUnknownNamesChangeNothing) {
    animator.SetBool("isShut", true);
    EXPECT_EQ(animator.CurrentState(), "Swing");
    EXPECT_FALSE(animator.Play("Explode"));
    EXPECT_FALSE(animator.Play("Open", 7));
    EXPECT_EQ(animator.CurrentState(), "Swing");
    animator.SetBool("isShut", false);
    EXPECT_EQ(animator.CurrentState(), "Open");
}

}
