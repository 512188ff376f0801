#pragma once
#include <functional>

namespace engine {

/// The beat in which pictures follow each other on the screen: frames of the game, or those of a native
/// screen over it.
class Pace {
public:
    /// Waits until the next frame is due. Returns the real seconds since the last picture.
    static double NextFrame();
    /// The same for a native screen over the game. Real time goes on; the next frame catches up.
    static double NextPictureOverGame();

    /// Somebody else beats time, such as a scripted player. It waits as it likes and returns the seconds;
    /// what it does meanwhile happens between two pictures, also under a native screen.
    static void Follow(std::function<double()> leader);
};

}
