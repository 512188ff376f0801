#include "engine/time/Pace.h"

#include <chrono>
#include <thread>

#include "engine/time/Time.h"

namespace engine {

namespace {

std::function<double()> leader;

/// The window waits for the screen by itself. Where it does not, pictures that nobody can see are left out.
double FollowClock() {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::duration<double> Shortest(1 / 125.0);
    constexpr std::chrono::duration<double> Usual(1 / 60.0);
    static Clock::time_point last = Clock::now();
    if (Clock::now() - last < Shortest)
        std::this_thread::sleep_until(last + std::chrono::duration_cast<Clock::duration>(Usual));
    const Clock::time_point now = Clock::now();
    return std::chrono::duration<double>(now - std::exchange(last, now)).count();
}

}

double Pace::NextFrame() {
    return leader ? leader() : FollowClock();
}

double Pace::NextPictureOverGame() {
    const double seconds = NextFrame();
    Time::StandStill(seconds);
    return seconds;
}

void Pace::Follow(std::function<double()> newLeader) {
    leader = std::move(newLeader);
}

}
