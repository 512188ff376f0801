#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/items/watering_robot/DollhousePlant.h"
#include "tessary/dollhouse/items/watering_robot/DollhouseWateringRobot.h"
#include "tessary/dollhouse/items/watering_robot/DollhouseWateringRobotChair.h"
#include "tessary/dollhouse/items/watering_robot/HeadPlantEffect.h"

namespace Tessary::Dollhouse {

using State = DollhouseWateringRobot::RobotState;

class WateringRobot : public ItemStage {
protected:
    bool ComesTo(State state) {
        return RunUntil([&] { return robot.CurrentState() == state; }, 30);
    }
    /// On its chair, and ready for the next tap and the next animal.
    void ExpectRest() {
        EXPECT_TRUE(ComesTo(State::IdleSleep));
        EXPECT_LT(glm::distance(robot.Object().Position(), home), 0.01f);
        EXPECT_TRUE(robot.Object().Parent() == &chair.Object());
        EXPECT_TRUE(prop.CanClick());
        EXPECT_FALSE(prop.IsClicked());
        EXPECT_TRUE(chair.CanReserve(nullptr));
    }
    int FlowerCount() const {
        return static_cast<int>(
            std::ranges::count_if(plants, [](auto* plant) { return !plant->CanWater(); }));
    }

    DollhouseWateringRobotChair& chair = TheOnly<DollhouseWateringRobotChair>();
    DollhouseWateringRobot& robot = TheOnly<DollhouseWateringRobot>();
    ClickableBackgroundItemBase& prop = robot.Object().Get<ClickableBackgroundItemBase>();
    std::vector<DollhousePlant*> plants = house->Object().FindAllInChildren<DollhousePlant>(true);
    vec3 home = robot.Object().Position();
};

TEST_F(WateringRobot, WatersAllPlantsAfterATap) {
    const float size = robot.Object().WorldScale().x;
    Tap(prop);
    EXPECT_TRUE(RunUntil([&] { return FlowerCount() == 3; }, 30));
    EXPECT_NEAR(robot.Object().WorldScale().x, size, 0.01f);
    ExpectRest();
    EXPECT_TRUE(RunUntil([&] { return FlowerCount() == 0; }, 30));
}

TEST_F(WateringRobot, SleepsOnWhileEverythingFlowers) {
    for (DollhousePlant* plant : plants) plant->Water(10);
    Tap(prop);
    RunFrames(2);
    ExpectRest();
}

TEST_F(WateringRobot, GoesHomeFromWhateverItDoes) {
    for (const State state :
         {State::WakeUp, State::Fly, State::WaterStart, State::Water, State::WaterEnd, State::GoToSleep}) {
        SCOPED_TRACE(static_cast<int>(state));
        for (DollhousePlant* plant : plants) plant->Init(false);
        Tap(prop);
        if (state == State::GoToSleep) Tap(prop);
        ASSERT_TRUE(ComesTo(state));
        if (state != State::GoToSleep) Tap(prop);
        ExpectRest();
    }
}

TEST_F(WateringRobot, ComesToItsGuestFromWhateverItDoes) {
    for (const State state :
         {State::IdleSleep, State::WakeUp, State::Fly, State::WaterStart, State::Water, State::WaterEnd}) {
        SCOPED_TRACE(static_cast<int>(state));
        for (DollhousePlant* plant : plants) plant->Init(false);
        if (state != State::IdleSleep) Tap(prop);
        ASSERT_TRUE(ComesTo(state));
        Use(chair);
        EXPECT_FALSE(prop.CanClick());
        EXPECT_TRUE(RunUntil([&] { return animal->FindEffect<HeadPlantEffect>(); }));
        EXPECT_FALSE(chair.CanReserve(animal.Get()));
        EXPECT_TRUE(RunUntil([&] { return !IsUsing(chair); }));
        ExpectRest();
    }
}

TEST_F(WateringRobot, GoesBackToSleepWhenItsGuestDoesNotCome) {
    animal->TakeItem(chair);
    EXPECT_TRUE(ComesTo(State::Idle));
    EXPECT_FALSE(chair.CanReserve(nullptr));
    animal->GiveUpItem();
    ExpectRest();
}

}
