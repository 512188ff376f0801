#include "engine/input/WindowInput.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <optional>
#include <vector>

#include "engine/drawing/Screen.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Touch.h"
#include "engine/objects/Frame.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

/// Fingers of a touch screen have long numbers; the game counts them from 1, the lowest free one first.
class FingerNumbers {
public:
    int Number(SDL_FingerID id) {
        const auto known = std::find(fingers.begin(), fingers.end(), id);
        if (known != fingers.end()) return static_cast<int>(known - fingers.begin()) + 1;
        auto free = std::find(fingers.begin(), fingers.end(), None);
        if (free == fingers.end()) free = fingers.insert(free, None);
        *free = id;
        return static_cast<int>(free - fingers.begin()) + 1;
    }
    void Forget(SDL_FingerID id) { std::replace(fingers.begin(), fingers.end(), id, None); }

private:
    static constexpr SDL_FingerID None = -1;
    std::vector<SDL_FingerID> fingers;
};
FingerNumbers fingerNumbers;

std::optional<Key> KeyOf(SDL_Keycode code) {
    static constexpr std::array<std::pair<SDL_Keycode, Key>, 18> Known{{
        {SDLK_RETURN, Key::Enter},
        {SDLK_KP_ENTER, Key::Enter},
        {SDLK_ESCAPE, Key::Escape},
        {SDLK_AC_BACK, Key::Escape},
        {SDLK_TAB, Key::Tab},
        {SDLK_BACKSPACE, Key::Backspace},
        {SDLK_DELETE, Key::Delete},
        {SDLK_LEFT, Key::Left},
        {SDLK_RIGHT, Key::Right},
        {SDLK_UP, Key::Up},
        {SDLK_DOWN, Key::Down},
        {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},
        {SDLK_a, Key::A},
        {SDLK_c, Key::C},
        {SDLK_v, Key::V},
        {SDLK_x, Key::X},
        {SDLK_z, Key::Z},
    }};
    for (const auto& [known, key] : Known)
        if (known == code) return key;
    return {};
}

/// The mouse counts in units of the desktop, from the upper left.
vec2 MousePosition(Uint32 window, int x, int y) {
    ivec2 units{0};
    SDL_GetWindowSize(SDL_GetWindowFromID(window), &units.x, &units.y);
    if (units.x <= 0 || units.y <= 0) return vec2(0);
    const vec2 share = vec2(x, y) / vec2(units);
    return vec2(share.x, 1 - share.y) * vec2(Screen::Size());
}

/// The mouse's left button. SDL does not hear that it was let go over another window once that has the focus,
/// and takes the next press for the old one.
struct MouseButton {
    /// As SDL knows it.
    bool isHeld = false;
    bool isDoubtful = false;
    bool wasLetGoElsewhere = false;

    void Check() {
        isDoubtful |= isHeld && (Frame::IsInBackground() || !SDL_GetKeyboardFocus());
        if (!isDoubtful) return;
        const bool isDown = (SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) != 0;
        if (!isDown) {
            Touches::Release(Touches::Mouse);
        } else if (wasLetGoElsewhere && SDL_GetMouseFocus()) {
            Touches::Press(Touches::Mouse, Touches::Pointer());
        }
        wasLetGoElsewhere = !isDown;
    }
};
MouseButton mouseButton;

void HearMouseButton(const SDL_MouseButtonEvent& event) {
    if (event.which == SDL_TOUCH_MOUSEID || event.button != SDL_BUTTON_LEFT) return;
    mouseButton = {.isHeld = event.type == SDL_MOUSEBUTTONDOWN};
    if (event.type == SDL_MOUSEBUTTONDOWN) {
        Touches::Press(Touches::Mouse, MousePosition(event.windowID, event.x, event.y));
    } else {
        Touches::Move(Touches::Mouse, MousePosition(event.windowID, event.x, event.y));
        Touches::Release(Touches::Mouse);
    }
}

void HearFinger(const SDL_TouchFingerEvent& event) {
    if (event.touchId == SDL_MOUSE_TOUCHID) return;
    const int finger = fingerNumbers.Number(event.fingerId);
    // In shares of the window, y down.
    const vec2 position = vec2(event.x, 1 - event.y) * vec2(Screen::Size());
    if (event.type == SDL_FINGERDOWN) {
        Touches::Press(finger, position);
        return;
    }
    Touches::Move(finger, position);
    if (event.type == SDL_FINGERUP) {
        Touches::Release(finger);
        fingerNumbers.Forget(event.fingerId);
    }
}

void HearKey(const SDL_KeyboardEvent& event) {
    const auto key = KeyOf(event.keysym.sym);
    if (!key) return;
    const auto modifiers = event.keysym.mod;
    Keyboard::Press({*key, (modifiers & KMOD_SHIFT) != 0, (modifiers & (KMOD_CTRL | KMOD_GUI)) != 0},
                    event.repeat != 0);
}

void Hear(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return HearMouseButton(event.button);
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;
            return Touches::Move(Touches::Mouse,
                                 MousePosition(event.motion.windowID, event.motion.x, event.motion.y));
        case SDL_MOUSEWHEEL:
            return Touches::TurnWheel(vec2(event.wheel.preciseX, event.wheel.preciseY));
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return HearFinger(event.tfinger);
        case SDL_KEYDOWN:
            return HearKey(event.key);
        case SDL_TEXTINPUT:
            return Keyboard::Type(event.text.text);
        default:
            return;
    }
}

const AtStep registered{Step::Touches, &SampleInput};

}

void SampleInput() {
    if (SDL_WasInit(SDL_INIT_VIDEO)) {
        // The window takes its own events.
        SDL_PumpEvents();
        SDL_Event event;
        while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_KEYDOWN, SDL_MULTIGESTURE) == 1) Hear(event);
        mouseButton.Check();
    }
    // Whoever takes the game away takes the fingers, too.
    if (Frame::IsInBackground()) Touches::CancelAll();
    Keyboard::Sample();
    Touches::Sample();
}

void ShowPhoneKeyboard(bool isShown) {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (isShown) {
        SDL_StartTextInput();
    } else {
        SDL_StopTextInput();
    }
}

}
