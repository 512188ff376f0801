#include "engine/input/Keyboard.h"

#include <bitset>
#include <vector>

#include "engine/input/WindowInput.h"
#include "engine/log/Log.h"
#include "engine/text/EnumNames.h"

namespace engine {

Event<const KeyPress&> Keyboard::OnKey;
Event<const std::string&> Keyboard::OnText;

namespace {

/// A key or a text, in the order in which they came.
struct Stroke {
    KeyPress press;
    bool isRepeat = false;
    std::string text = {};
};
std::vector<Stroke> waiting;
std::bitset<32> wentDown;
bool isTyping = false;

}

bool Keyboard::WentDown(Key key) {
    return wentDown[static_cast<std::size_t>(key)];
}

void Keyboard::SetTyping(bool typing) {
    if (std::exchange(isTyping, typing) != typing) ShowPhoneKeyboard(typing);
}

bool Keyboard::IsTyping() {
    return isTyping;
}

void Keyboard::Press(const KeyPress& press, bool isRepeat) {
    waiting.push_back({press, isRepeat});
}

void Keyboard::Type(std::string_view text) {
    waiting.push_back({.press = {}, .text = std::string(text)});
}

void Keyboard::Sample() {
    wentDown.reset();
    for (const Stroke& stroke : std::exchange(waiting, {})) {
        if (!stroke.text.empty()) {
            if (isTyping) Guarded("typed text", [&] { OnText(stroke.text); });
            continue;
        }
        if (!stroke.isRepeat) wentDown.set(static_cast<std::size_t>(stroke.press.key));
        Guarded("a key", [&] { OnKey(stroke.press); });
    }
}

}
