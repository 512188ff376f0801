/*
 * Lets two fingers press, slide and lift at random among 24 animals, then looks for whatever they
 * left out of order. Play moves each finger once before every frame and lifts both at the end; a
 * pause follows in which falls and throws can run out, and only then does ExpectPeace judge
 * animals, items and hints. The test parameter seeds the random numbers, so each instance plays
 * its own course. Rounds follow on the same house, so traces of one can show in a later one.
 */
#include <cstdlib>

#include "engine/input/Touch.h"
#include "engine/time/Random.h"
#include "engine/ui/Canvas.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/dollhouse/items/hints/ItemHint.h"
#include "tessary/dollhouse/rules/RoomModel.h"

using enum Tessary::Dollhouse::AnimalState;

namespace Tessary::Dollhouse {

using engine::Random;
using engine::Touches;

/// A child with two hands and no plan, in a house full of animals.
class RandomFingers : public HouseStage, public testing::WithParamInterface<int> {
protected:
    // Places are in pixels. `frames` counts down to the lift, and `isDown` tells whether a release
    // is still owed for a press.
    struct Finger {
        int number;
        vec2 place{0};
        vec2 target{0};
        int frames = 0;
        bool isDown = false;
    };

    void Play(double seconds) {
        // Without this check a house that ignores every touch would pass, as nothing in it would
        // be out of place.
        bool heldAny = false;
        for (int frame = 0; frame < seconds * 60; ++frame) {
            for (Finger& finger : fingers) Move(finger);
            RunFrames(1);
            heldAny = heldAny || std::ranges::any_of(Animals(), [](const DollhouseAnimal* animal) {
                          return animal->CurrentState() == Drag;
                      });
        }
        EXPECT_TRUE(heldAny) << "the house no longer answers";
        for (Finger& finger : fingers) Lift(finger);
    }
    // A finger on the glass goes up to 25 pixels a frame and changes its mind about every
    // twentieth; one in the air tries to come down about every tenth.
    void Move(Finger& finger) {
        if (finger.isDown) {
            finger.place = vec2(engine::MoveTowards(vec3(finger.place, 0), vec3(finger.target, 0), 25));
            Touches::Move(finger.number, finger.place);
            if (Random::Chance(0.05f)) finger.target = Somewhere();
            // The count is taken down first: 0 lifts at the first move after the press, 10 at the
            // eleventh.
            if (--finger.frames < 0) Lift(finger);
        } else if (Random::Chance(0.1f)) {
            finger.place = Random::Chance(0.7f) ? OnAnAnimal() : Somewhere();
            // Buttons lead out of the house.
            if (!engine::Canvas::AllElementsAt(finger.place).empty()) return;
            finger.target = Somewhere();
            finger.frames = Random::Int(0, 60);
            finger.isDown = true;
            Touches::Press(finger.number, finger.place);
        }
    }
    static void Lift(Finger& finger) {
        // Lifting twice sends one release, so Play can lift both fingers without asking which are
        // down.
        if (std::exchange(finger.isDown, false)) Touches::Release(finger.number);
    }
    static vec2 Somewhere() { return {Random::Float(0, 1280), Random::Float(0, 720)}; }
    vec2 OnAnAnimal() const {
        const auto all = Animals();
        return vec2(ToScreen(Random::Pick(all)->Body().Centre()));
    }

    /// When no finger has been there for a while.
    void ExpectPeace() const {
        for (const DollhouseAnimal* animal : Animals()) {
            const vec3 feet = animal->Position();
            SCOPED_TRACE(animal->AnimalKey() + " at " + std::to_string(feet.x) + ' ' +
                         std::to_string(feet.y) + ": " + std::string(engine::NameOf(animal->CurrentState())) +
                         " after " + std::string(engine::NameOf(animal->OldState())));
            switch (animal->CurrentState()) {
                case Idle:
                case Walk:
                case WalkOnGround:
                case Happy:
                    if (animal->TargetFloor) {
                        EXPECT_NEAR(feet.y, animal->TargetFloor->bottomPos, 1e-3f);
                        EXPECT_TRUE(animal->TargetFloor->IsWithinBounds(feet.x, 0.1f, true));
                    } else {
                        EXPECT_TRUE(house->IsOnTheGround(feet) || feet.y == house->GetGroundBelow(feet).y);
                        EXPECT_NEAR(feet.z, house->GetZFromY(feet.y), 1e-3f);
                    }
                    EXPECT_EQ(animal->ScaleMultiplier, 1);
                    EXPECT_EQ(animal->Object().Parent(), &animals->Object());
                    break;
                case Drag:
                case Thrown:
                    ADD_FAILURE() << "nobody holds it";
                    break;
                // Jumping, falling or using an item may rightly last beyond the pause.
                default:
                    break;
            }
        }
        for (const ItemModel* item : house->UsableItems()) {
            // An item that offers no hint has to have its guest among the animals; otherwise a
            // reservation outlived its owner.
            const bool isForSomebody = std::ranges::any_of(
                Animals(), [&](const DollhouseAnimal* animal) { return item->IsFor(*animal); });
            EXPECT_TRUE(item->CanShowHint() || isForSomebody) << "reserved for nobody";
            EXPECT_FALSE(item->IsHoveredOver());
        }
        EXPECT_EQ(house->Object().FindInChildren<ItemHint>(), nullptr) << "a marker is left";
        EXPECT_TRUE(house->IsTouchEnabled());
        EXPECT_EQ(Animals().size(), 24u);
    }

    std::vector<Finger> fingers{{1}, {2}};
};

/// `MINUTES=600` lets them play longer.
TEST_P(RandomFingers, LeaveNobodyHangingInTheAir) {
    const char* minutes = std::getenv("MINUTES");
    Random::Seed(GetParam());
    Enter(24);
    // A round is 7 s of play and 3 s of rest, so six make a minute: 5 minutes are 30 rounds. The
    // first failure ends the loop.
    const int rounds = (minutes ? std::atoi(minutes) : 5) * 6;
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        SCOPED_TRACE("after " + std::to_string(round) + " rounds of ten seconds");
        Play(7);
        RunFor(3);
        ExpectPeace();
    }
}

/// Half an hour in all, side by side.
INSTANTIATE_TEST_SUITE_P(House, RandomFingers, testing::Range(1, 7));

}
