#pragma once
#include <cstdint>

#include "engine/maths/Maths.h"

namespace engine {

class Texture;

/// The letters of the game: one family for all texts and a second one for the characters that it lacks.
/// Lengths are shares of the font size.
class Font {
public:
    /// How one character is written.
    struct Glyph {
        /// From this character's pen to the next one's.
        float advance = 0;
        std::uint32_t index = 0;
        std::uint8_t family = 0;
    };
    /// A box for a character that no family has.
    static const Glyph& Find(char32_t character);
    /// What is added between two neighbours.
    static float Kerning(const Glyph& left, const Glyph& right);

    /// From the base line to the upper and the lower edge of a line, both positive.
    static float Ascent();
    static float Descent();

    /// A glyph as a picture in an atlas, drawn once for each height in pixels.
    struct Image {
        /// Nothing for a blank.
        const Texture* texture = nullptr;
        vec2 uvMin{0};
        vec2 uvMax{0};
        /// From the pen on the base line, in pixels, y up.
        Rectangle pixels;
    };
    static const Image& Draw(const Glyph& glyph, int pixelHeight);
    /// Destroys the atlas, when the screen has changed and with it most sizes.
    static void ForgetImages();
};

}
