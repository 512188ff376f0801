#include "engine/time/Pace.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>
#include <utility>

#include "engine/time/Time.h"

namespace engine {

namespace {

std::function<double()> leader;
Beat beat;
double handedOver = 0;

double Seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double FollowClock() {
    static double last = Seconds();
    const double now = Seconds();
    std::this_thread::sleep_for(
        std::chrono::duration<double>(beat.NextStart(std::max(handedOver, last), now) - now));
    const double next = Seconds();
    return next - std::exchange(last, next);
}

}

Beat::Beat(double refreshRate) {
    constexpr double Wanted = 60;
    /// Screens of "120" pictures may show 119.
    constexpr double Tolerance = 0.05;
    refresh = 1 / refreshRate;
    refreshes = std::max(static_cast<int>(refreshRate / Wanted + Tolerance), 1);
}

double Beat::NextStart(double handedOver, double now) {
    const double length = Length();
    // The screen holds up every picture long enough, or nobody does.
    if (refreshes == 1) return start = now - start > length / 2 ? now : start + length;

    // The screen holds up a picture only until its next refresh. So that this is always the right one, each
    // is to be handed over in the middle between two. The beat moves there in small steps, which do no harm
    // where nothing is held up.
    constexpr double Share = 0.1;
    constexpr double LargestStep = 0.00025;
    const double step = std::clamp((now - handedOver - refresh / 2) * Share, -LargestStep, LargestStep);
    return start = std::max(start + length + step, now);
}

double Pace::NextFrame() {
    return leader ? leader() : FollowClock();
}

double Pace::NextPictureOverGame() {
    const double seconds = NextFrame();
    Time::StandStill(seconds);
    return seconds;
}

double Pace::SecondsToSpare() {
    return std::max(beat.Length() / 2 - Time::InFrame(), beat.Length() / 4);
}

void Pace::SetRefreshRate(double perSecond) {
    beat = Beat(perSecond);
}

void Pace::HandOver() {
    handedOver = Seconds();
}

void Pace::Follow(std::function<double()> newLeader) {
    leader = std::move(newLeader);
}

}
