#pragma once
#include <functional>

namespace engine {

/// The beat in which pictures follow each other on the screen: frames of the game, or those of a native screen over it.
class Pace {
public:
    /// Waits until the next frame is due. Returns the real seconds since the last picture.
    static double NextFrame();
    /// The same for a native screen that draws itself over the game:
    /// `while (isOpen) { age += Pace::NextPictureOverGame(); SampleInput(); ... Window::Present(); }`
    /// Real time goes on meanwhile; the frames that stand still catch up with it later.
    static double NextPictureOverGame();
    /// A native screen stands over the game.
    static bool IsGameCovered();

    /// Somebody else beats time, such as a scripted player. It waits as it likes and returns the seconds; what it does
    /// meanwhile happens between two pictures, also under a native screen.
    static void Follow(std::function<double()> leader);
};

}
