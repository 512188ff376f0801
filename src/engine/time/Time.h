#pragma once
#include <cstdint>

namespace engine {

/// The clocks of the game. Tweens, delayed calls and waits all read `Now`.
class Time {
public:
    /// Length of this frame in scaled seconds, never more than `MaximumDelta`.
    static float Delta();
    /// Its real length.
    static float UnscaledDelta();
    static float MaximumDelta();

    /// Real seconds since this frame began, also in stepped runs.
    static double InFrame();

    /// Scaled seconds since the start, at this frame.
    static double Now();
    static double UnscaledNow();
    /// Real seconds since the start, also while frames stand still. In stepped runs it counts steps.
    static double RealNow();

    /// 0 stops the game's time.
    static float Scale();
    static void SetScale(float scale);
    static std::uint64_t Frame();

    /// From now on real time counts the steps of the frames, as in tests and scripted runs.
    static void SetStepped(bool isStepped);

    /// So much real time passes without a frame, under a native screen or while the phone holds the game. The
    /// next frame counts it as its own.
    static void StandStill(double realSeconds);

    /// What was to happen at `due` is due now, to within a microsecond.
    static bool HasCome(double due) { return Now() + 1e-6 >= due; }

private:
    friend class Frame;
    static void Advance(double realSeconds);
};

}
