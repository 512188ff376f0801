#pragma once
#include <functional>

namespace engine {

/// The beat in which pictures follow each other on the screen: frames of the game, or those of a native
/// screen over it. They come as evenly as the screen can show them, about 60 a second.
class Pace {
public:
    /// Waits until the next frame is due. Returns the real seconds since the last picture.
    static double NextFrame();
    /// The same for a native screen over the game. Real time goes on; the next frame catches up.
    static double NextPictureOverGame();

    /// What the frame under way can give to work that may as well go on in the next one: until half of its
    /// time is over, since a step of such work may take long, and a quarter of it even if the frame is late.
    static double SecondsToSpare();

    /// How often the screen can show something new in a second. The window tells it.
    static void SetRefreshRate(double perSecond);
    /// The picture is made and goes to the screen, which may hold it up until the next refresh. Told by the
    /// window.
    static void HandOver();

    /// Somebody else beats time, such as a scripted player. It waits as it likes and returns the seconds;
    /// what it does meanwhile happens between two pictures, also under a native screen.
    static void Follow(std::function<double()> leader);
};

/// When to begin a picture so that each is seen equally long. On a fast screen that is every second (third,
/// fourth) refresh: as few as possible, but no fewer than 60 a second.
class Beat {
public:
    explicit Beat(double refreshRate = 60);
    /// In seconds: when the last picture was handed to the screen, and now, when that has let go.
    double NextStart(double handedOver, double now);
    /// How long each is seen.
    double Length() const { return refreshes * refresh; }

private:
    double refresh;
    int refreshes;
    /// What it said last.
    double start = 0;
};

}
