#pragma once
#include <string>

#include "engine/events/Event.h"
#include "engine/maths/Maths.h"

namespace engine {

enum class Orientation { Undetermined, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

/// The screen as the game sees it, in pixels from the lower left.
class Screen {
public:
    static ivec2 Size();
    static float Aspect() { return static_cast<float>(Size().x) / static_cast<float>(Size().y); }
    /// What no notch or rounded corner covers.
    static Rectangle SafeArea();
    static Orientation GetOrientation();
    static float Dpi();
    /// Size, orientation or safe area changed; layouts already know it.
    static Event<> OnChanged;
};

/// The window behind the screen: one for the game, off screen for scripted runs and tests. Without a window
/// there is still a screen of `Resize`'s size, on which layouts work and nothing shows.
class Window {
public:
    struct Options {
        std::string title = "Tessary";
        ivec2 size{1280, 720};
        bool isOffscreen = false;
    };
    /// False with one clear sentence when there is no OpenGL ES 3 here.
    static bool Open(const Options& options, std::string& error);
    static void Close();
    static bool IsOpen();
    /// Nobody sees it.
    static bool IsOffscreen();
    static void Resize(ivec2 size);
    /// Cuts so many pixels off the safe area: left, bottom, right, top.
    static void SetNotch(vec4 margins);
    /// How the phone is held. Without a word from the platform it follows from the size.
    static void SetOrientation(Orientation orientation);

    /// Takes in that the platform closes the window, covers it or changes its size. Every frame does it; a
    /// native screen that stands over the game does it for each of its own pictures. In the background it
    /// returns when the game is back.
    static void HearPlatform();

    /// Shows the frame that was drawn last.
    static void Present();
    /// What the screen shows, as a PNG. False when there is none or the file cannot be written.
    static bool Capture(const std::string& file);
};

}
