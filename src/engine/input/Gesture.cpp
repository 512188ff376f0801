#include "engine/input/Gesture.h"

#include <glm/geometric.hpp>
#include <vector>

#include "engine/log/Log.h"
#include "engine/time/Steps.h"

namespace engine {

/// All gestures that somebody follows, in the order of their making.
class Gestures {
public:
    static void Add(Gesture& gesture) { all.push_back(&gesture); }
    /// The place is closed after the frame, since a handler may end any gesture.
    static void Remove(Gesture& gesture) {
        std::replace(all.begin(), all.end(), &gesture, static_cast<Gesture*>(nullptr));
    }

    static void UpdateAll() {
        std::vector<Touch> down;
        for (const Touch& touch : Touches::Current())
            if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled)
                down.push_back(touch);
        const std::size_t count = all.size();
        for (std::size_t i = 0; i < count; ++i)
            if (all[i]) Guarded("a gesture", [&] { all[i]->Update(down); });
        std::erase(all, nullptr);
    }

private:
    static inline std::vector<Gesture*> all;
    static inline const AtStep registered{Step::Gestures, &UpdateAll};
};

Gesture::Gesture(int fingers) : wanted(fingers) {
    Gestures::Add(*this);
}

Gesture::~Gesture() {
    Gestures::Remove(*this);
}

void Gesture::Restart() {
    if (state == State::Executing) state = State::Idle;
}

void Gesture::Update(std::span<const Touch> touches) {
    const bool isUnderWay = state == State::Began || state == State::Executing;
    if (touches.size() < static_cast<std::size_t>(wanted)) {
        state = isUnderWay ? State::Ended : State::Idle;
    } else {
        touches = touches.first(wanted);
        const bool areSame =
            std::equal(touches.begin(), touches.end(), fingers.begin(),
                       [](const Touch& touch, int finger) { return touch.finger == finger; });
        std::transform(touches.begin(), touches.end(), fingers.begin(),
                       [](const Touch& touch) { return touch.finger; });
        state = isUnderWay && areSame ? State::Executing : State::Began;
        Measure(state, touches);
    }
    if (state != State::Idle) OnUpdated(*this);
}

void PinchGesture::Measure(State state, std::span<const Touch> touches) {
    constexpr float Closest = 1;
    const float previous = distance;
    distance = std::max(glm::distance(touches[0].position, touches[1].position), Closest);
    scaleMultiplier = state == State::Began ? 1 : distance / previous;
}

}
