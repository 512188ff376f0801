#pragma once
#include <string>
#include <string_view>

#include "engine/events/Event.h"

namespace engine {

/// The keys that somebody asks for; letters stand for themselves in shortcuts.
enum class Key { Enter, Escape, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, A, C, V, X, Z };

struct KeyPress {
    Key key = Key::Enter;
    bool withShift = false;
    /// Control, or Command on a Mac.
    bool withCommand = false;
};

/// The keys and what is typed with them. Events come before those of the pointer.
class Keyboard {
public:
    /// Went down in this frame; holding it counts once.
    static bool WentDown(Key key);
    /// A key went down or repeats itself.
    static Event<const KeyPress&> OnKey;
    /// Text in UTF-8 as it was typed, pasted by a phone's keyboard or composed from several keys.
    static Event<const std::string&> OnText;

    /// Whether somebody wants text: a phone shows its keyboard as long.
    static void SetTyping(bool isTyping);
    static bool IsTyping();

    /// What the window or a test feeds in; it takes effect in the next frame.
    static void Press(const KeyPress& press, bool isRepeat = false);
    static void Type(std::string_view text);

    /// Tells what was fed in. Part of `SampleInput`.
    static void Sample();
};

}
