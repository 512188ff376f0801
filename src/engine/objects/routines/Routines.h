#pragma once
#include "engine/objects/routines/Routine.h"

namespace engine {

/// Runs the routines of all components.
class Routines {
public:
    static RoutineHandle Start(Component& owner, Routine routine);
    static void Stop(RoutineHandle routine);
    static void StopAll(Component& owner);
    static bool IsRunning(RoutineHandle routine);
    static RoutineWaker WaitForCall(RoutineRun& run);
    static void Wake(RoutineWaker waker);

    /// Goes on with those whose wait is over, in the order of their start.
    static void RunDue();
    static void RunEndOfFrame();
    /// Frees those that have ended.
    static void Forget();

private:
    static void Resume(RoutineRun& run);
    static void End(RoutineRun& run);
};

}
