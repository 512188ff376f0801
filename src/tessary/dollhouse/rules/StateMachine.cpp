#include "tessary/dollhouse/rules/StateMachine.h"

#include <algorithm>

namespace Tessary::Dollhouse {

void StateMachine::AddTransition(const IState& from, IState& to, Condition condition) {
    transitions[typeid(from)].push_back({&to, std::move(condition)});
}

void StateMachine::AddAnyTransition(IState& to, Condition condition) {
    anyTransitions.push_back({&to, std::move(condition)});
}

void StateMachine::SetState(IState& newState) {
    if (&newState == currentState) return;

    oldState = currentState;
    if (oldState) oldState->Exit();
    currentState = &newState;
    newState.Enter();
    // After a switch inside `Enter`, both raises tell of where that one led.
    StateChanged(oldState, currentState);
}

void StateMachine::UpdateManually() {
    if (const Transition* transition = GetTransition()) SetState(*transition->to);
    if (currentState) currentState->Execute();
}

const StateMachine::Transition* StateMachine::FirstThatHolds(const Transitions& transitions) {
    const auto found = std::ranges::find_if(
        transitions, [](const Transition& transition) { return transition.condition(); });
    return found == transitions.end() ? nullptr : &*found;
}

const StateMachine::Transition* StateMachine::GetTransition() const {
    if (const Transition* transition = FirstThatHolds(anyTransitions)) return transition;
    if (!currentState) return nullptr;
    const auto own = transitions.find(typeid(*currentState));
    return own == transitions.end() ? nullptr : FirstThatHolds(own->second);
}

}
