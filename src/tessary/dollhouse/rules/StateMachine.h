#pragma once
#include <functional>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

/// Something that somebody can be doing.
class IState {
public:
    virtual ~IState() = default;
    /// May set another state already.
    virtual void Enter() = 0;
    virtual void Execute() = 0;
    virtual void Exit() = 0;
};

/// Runs one state at a time. Transitions belong to the class of a state: what was added for one object holds
/// for all objects of its class.
class StateMachine {
public:
    /// Asked in order of adding, up to the first that holds, so it may do something on the way.
    using Condition = std::function<bool()>;

    /// The old and the new state, once the new one was entered. The first has no old one.
    Event<IState*, IState*> StateChanged;

    void AddTransition(const IState& from, IState& to, Condition condition);
    /// From every state, before those of its own.
    void AddAnyTransition(IState& to, Condition condition);

    /// Nothing happens when it is the current one.
    void SetState(IState& newState);
    /// Once a frame: takes one transition at most, then executes the state that holds now.
    void UpdateManually();

    IState* OldState() const { return oldState; }
    /// Nothing before the first one was set.
    IState* CurrentState() const { return currentState; }

private:
    struct Transition {
        IState* to;
        Condition condition;
    };
    using Transitions = std::vector<Transition>;

    static const Transition* FirstThatHolds(const Transitions& transitions);
    const Transition* GetTransition() const;

    std::unordered_map<std::type_index, Transitions> transitions;
    Transitions anyTransitions;
    IState* oldState = nullptr;
    IState* currentState = nullptr;
};

}
