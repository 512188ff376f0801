#pragma once
#include <functional>

namespace engine {

/// Runs the game, frame by frame.
class Frame {
public:
    /// One frame of so many real seconds.
    static void Run(double realSeconds);

    /// A full-screen native screen: it begins at the end of this frame and has closed when `screen` returns.
    /// Meanwhile frames stand still, while threads, requests and real time go on.
    static void ShowModal(std::function<void()> screen);

    /// The whole app goes to the background or comes back. Components hear one `OnPause` for all that pauses
    /// them at the same time.
    static void Pause(bool paused);
    static bool IsInBackground();
    static void Focus(bool focused);

    /// The main loop ends after this frame.
    static void RequestQuit();
    static bool IsQuitting();
    /// Tells all components, waits for work under way and destroys everything.
    static void ShutDown();
};

}
