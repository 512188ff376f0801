#pragma once
#include <array>

#include "engine/events/Event.h"
#include "engine/input/Touch.h"

namespace engine {

/// Follows the fingers for as long as it exists and tells in every frame what they do together, after the
/// updates of the frame.
class Gesture {
public:
    enum class State { Idle, Began, Executing, Ended };

    State GetState() const { return state; }
    /// In every frame from the beginning to the end of the gesture, also while the fingers rest.
    Event<const Gesture&> OnUpdated;

    /// For somebody who joins late, such as a tap that turned into scrolling: the next update begins anew.
    void Restart();

    Gesture(const Gesture&) = delete;
    Gesture& operator=(const Gesture&) = delete;

protected:
    static constexpr int MaximumFingers = 2;

    /// `fingers` is how many it measures.
    explicit Gesture(int fingers);
    virtual ~Gesture();
    virtual void Measure(State state, std::span<const Touch> touches) = 0;

private:
    friend class Gestures;
    void Update(std::span<const Touch> touches);

    int wanted;
    State state = State::Idle;
    /// The ones it measures; when one of them changes, the gesture begins anew.
    std::array<int, MaximumFingers> fingers{};
};

/// One finger or more lie on the screen; the first one counts.
class PanGesture final : public Gesture {
public:
    PanGesture() : Gesture(1) {}

private:
    void Measure(State, std::span<const Touch>) override {}
};

/// Two fingers move apart or together.
class PinchGesture final : public Gesture {
public:
    PinchGesture() : Gesture(2) {}
    /// The fingers' distance over that of the previous update: above 1 while they move apart, 1 when it
    /// begins.
    float ScaleMultiplier() const { return scaleMultiplier; }

private:
    void Measure(State state, std::span<const Touch> touches) override;
    float distance = 0;
    float scaleMultiplier = 1;
};

}
