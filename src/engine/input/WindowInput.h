#pragma once

namespace engine {

/// Makes what was fed in since the last picture the fingers, keys and texts of this one. Every frame does it;
/// a native screen that stands over the game does it for each of its own pictures.
void SampleInput();

/// Opens or closes the keyboard that a phone draws on its screen.
void ShowPhoneKeyboard(bool isShown);

}
