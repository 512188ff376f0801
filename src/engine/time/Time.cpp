#include "engine/time/Time.h"

#include <algorithm>
#include <chrono>
#include <utility>

namespace engine {

namespace {

constexpr double MostSeconds = 1.0 / 3;

// Seconds are doubles: a single-precision clock is half a minute off after three hours.
struct Clock {
    double now = 0;
    double unscaledNow = 0;
    double delta = 0;
    double unscaledDelta = 0;
    double scale = 1;
    double stoodStill = 0;
    std::uint64_t frame = 0;
    bool isStepped = false;
    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    std::chrono::steady_clock::time_point startOfFrame = start;
};
Clock& TheClock() {
    static Clock clock;
    return clock;
}

double SecondsSince(std::chrono::steady_clock::time_point start) {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

}

float Time::Delta() {
    return static_cast<float>(TheClock().delta);
}
float Time::UnscaledDelta() {
    return static_cast<float>(TheClock().unscaledDelta);
}
float Time::MaximumDelta() {
    return static_cast<float>(MostSeconds);
}
double Time::Now() {
    return TheClock().now;
}
double Time::UnscaledNow() {
    return TheClock().unscaledNow;
}
float Time::Scale() {
    return static_cast<float>(TheClock().scale);
}
void Time::SetScale(float scale) {
    TheClock().scale = std::max(scale, 0.0f);
}
std::uint64_t Time::Frame() {
    return TheClock().frame;
}
void Time::SetStepped(bool isStepped) {
    TheClock().isStepped = isStepped;
}

double Time::RealNow() {
    const Clock& clock = TheClock();
    if (clock.isStepped) return clock.unscaledNow + clock.stoodStill;
    return SecondsSince(clock.start);
}

double Time::InFrame() {
    return SecondsSince(TheClock().startOfFrame);
}

void Time::StandStill(double realSeconds) {
    TheClock().stoodStill += realSeconds;
}

void Time::Advance(double realSeconds) {
    Clock& clock = TheClock();
    realSeconds += std::exchange(clock.stoodStill, 0);
    ++clock.frame;
    clock.startOfFrame = std::chrono::steady_clock::now();
    clock.unscaledDelta = realSeconds;
    clock.unscaledNow += realSeconds;
    clock.delta = std::min(realSeconds, MostSeconds) * clock.scale;
    clock.now += clock.delta;
}

}
