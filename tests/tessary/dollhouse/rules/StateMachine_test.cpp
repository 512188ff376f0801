#include "tessary/dollhouse/rules/StateMachine.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace Tessary::Dollhouse {

class StateMachineTest : public testing::Test {
protected:
    struct State : IState {
        State(StateMachineTest& test, std::string name) : test(test), name(std::move(name)) {}
        void Enter() override {
            test.Note("enter " + name);
            if (next) test.machine.SetState(*next);
        }
        void Execute() override { test.Note("execute " + name); }
        void Exit() override { test.Note("exit " + name); }

        StateMachineTest& test;
        std::string name;
        IState* next = nullptr;
    };
    struct Standing : State {
        using State::State;
    };
    struct Walking : State {
        using State::State;
    };

    StateMachineTest() {
        machine.StateChanged.Add(engine::Forever, [this](IState* from, IState* to) {
            Note((from ? static_cast<State*>(from)->name : "nothing") + " to " +
                 static_cast<State*>(to)->name);
        });
        machine.SetState(idle);
        Told();
    }

    void Note(std::string what) { notes.push_back(std::move(what)); }
    std::vector<std::string> Told() { return std::exchange(notes, {}); }
    static StateMachine::Condition When(const bool& flag) {
        return [&flag] { return flag; };
    }

    StateMachine machine;
    Standing idle{*this, "idle"};
    Standing happy{*this, "happy"};
    Walking walk{*this, "walk"};
    Walking jump{*this, "jump"};
    std::vector<std::string> notes;
    bool wants = false;
};

TEST_F(StateMachineTest, ChangesAndExecutesInOneFrameAndTellsAfterEntering) {
    machine.AddTransition(idle, walk, When(wants));
    machine.UpdateManually();
    EXPECT_THAT(Told(), ElementsAre("execute idle"));
    wants = true;
    machine.UpdateManually();
    EXPECT_THAT(Told(), ElementsAre("exit idle", "enter walk", "idle to walk", "execute walk"));
    machine.SetState(walk);
    EXPECT_THAT(Told(), IsEmpty()) << "it walks already";
}

TEST_F(StateMachineTest, TransitionsBelongToTheClassOfAState) {
    machine.AddTransition(idle, walk, When(wants));
    machine.SetState(happy);
    wants = true;
    machine.UpdateManually();
    EXPECT_EQ(machine.CurrentState(), &walk);
    machine.UpdateManually();
    EXPECT_EQ(machine.CurrentState(), &walk) << "nothing leads on from here";
}

TEST_F(StateMachineTest, AsksInOrderAndOnlyUpToTheFirstThatHolds) {
    const auto asked = [this](std::string name, bool answer) {
        return [this, name, answer] {
            Note(name);
            return answer;
        };
    };
    machine.AddTransition(idle, walk, asked("first", false));
    machine.AddTransition(happy, jump, asked("second", true));
    machine.AddTransition(idle, walk, asked("third", true));
    machine.AddAnyTransition(walk, asked("any", false));
    machine.UpdateManually();
    EXPECT_THAT(Told(), ElementsAre("any", "first", "second", "exit idle", "enter jump", "idle to jump",
                                    "execute jump"));
}

TEST_F(StateMachineTest, AStateThatLeadsOnWhileItIsEnteredIsNeverToldAsTheCurrentOne) {
    walk.next = &jump;
    machine.AddTransition(idle, walk, [] { return true; });
    machine.UpdateManually();
    EXPECT_THAT(Told(), ElementsAre("exit idle", "enter walk", "exit walk", "enter jump", "walk to jump",
                                    "walk to jump", "execute jump"));
}

}
