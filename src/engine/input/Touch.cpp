#include "engine/input/Touch.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace engine {

namespace {

/// One finger from its press to its release, of which the game has seen a part.
struct Stroke {
    int finger;
    /// Where it is, and where the game last saw it.
    vec2 position;
    vec2 seen;
    bool hasBegun = false;
    bool hasRested = false;
    bool isReleased = false;
    bool isCancelled = false;
    bool isOver = false;
};

// In the order of pressing. A finger that comes down again before the game saw it leave waits behind itself.
std::vector<Stroke> strokes;
/// The game's own, while another screen has the fingers.
std::vector<Stroke> setAside;
std::vector<Touch> current;
bool allowsMany = true;

vec2 pointer{0};
vec2 wheelTurned{0};
vec2 wheel{0};

Stroke* FindDown(int finger) {
    const auto found = std::find_if(strokes.rbegin(), strokes.rend(), [finger](const Stroke& stroke) {
        return stroke.finger == finger && !stroke.isReleased && !stroke.isCancelled;
    });
    return found == strokes.rend() ? nullptr : &*found;
}

TouchPhase Advance(Stroke& stroke) {
    if (!stroke.hasBegun) {
        stroke.hasBegun = true;
        return TouchPhase::Began;
    }
    if (stroke.isCancelled) {
        stroke.isOver = true;
        return TouchPhase::Cancelled;
    }
    const bool hasMoved = stroke.position != stroke.seen;
    if (stroke.isReleased && stroke.hasRested && !hasMoved) {
        stroke.isOver = true;
        return TouchPhase::Ended;
    }
    stroke.hasRested = true;
    return hasMoved ? TouchPhase::Moved : TouchPhase::Stationary;
}

bool MustWait(std::size_t index) {
    const auto before = std::span(strokes).first(index);
    return std::any_of(before.begin(), before.end(), [&](const Stroke& earlier) {
        return !allowsMany || earlier.finger == strokes[index].finger;
    });
}

}

std::span<const Touch> Touches::Current() {
    return current;
}

void Touches::SetMultiTouch(bool allowed) {
    allowsMany = allowed;
    if (allowed) return;
    // Fingers beside the first one leave and count again when they come down the next time.
    for (std::size_t i = 1; i < strokes.size(); ++i)
        if (!strokes[i].isReleased) strokes[i].isCancelled = true;
}

vec2 Touches::Wheel() {
    return wheel;
}

vec2 Touches::Pointer() {
    return pointer;
}

void Touches::Press(int finger, vec2 position) {
    if (finger == Mouse) pointer = position;
    if (Stroke* lost = FindDown(finger)) lost->isReleased = true;
    const bool isOtherDown = std::any_of(strokes.begin(), strokes.end(), [](const Stroke& stroke) {
        return !stroke.isReleased && !stroke.isCancelled;
    });
    if (!allowsMany && isOtherDown) return;
    strokes.push_back({finger, position, position});
}

void Touches::Move(int finger, vec2 position) {
    if (finger == Mouse) pointer = position;
    if (Stroke* stroke = FindDown(finger)) stroke->position = position;
}

void Touches::Release(int finger) {
    if (Stroke* stroke = FindDown(finger)) stroke->isReleased = true;
}

void Touches::TurnWheel(vec2 lines) {
    wheelTurned += lines;
}

void Touches::CancelAll() {
    for (Stroke& stroke : strokes) stroke.isCancelled = true;
}

void Touches::Sample() {
    wheel = std::exchange(wheelTurned, vec2(0));
    current.clear();
    // What nobody has seen yet needs no end.
    std::erase_if(strokes, [](const Stroke& stroke) { return stroke.isCancelled && !stroke.hasBegun; });
    for (std::size_t i = 0; i < strokes.size(); ++i) {
        if (!strokes[i].hasBegun && MustWait(i)) continue;
        Stroke& stroke = strokes[i];
        const bool isNew = !stroke.hasBegun;
        const TouchPhase phase = Advance(stroke);
        const vec2 place = isNew ? stroke.seen : stroke.position;
        current.push_back({stroke.finger, place, place - stroke.seen, phase});
        stroke.seen = place;
    }
    std::erase_if(strokes, [](const Stroke& stroke) { return stroke.isOver; });
}

Touches::Elsewhere::Elsewhere() {
    CancelAll();
    setAside = std::exchange(strokes, {});
    current.clear();
}

Touches::Elsewhere::~Elsewhere() {
    strokes = std::exchange(setAside, {});
    current.clear();
}

}
