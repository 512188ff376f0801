#pragma once
#include <string>

#include "engine/maths/Maths.h"

namespace Quillory {

/// How letters look in the developers' immediate-mode windows.
struct GUIStyle {
    /// Pixels.
    float font_size = 16;
    bool is_bold = false;
    engine::Color text_color;
};

struct GUIStyles {
    static constexpr GUIStyle label_bold_24{24, true};
};

/// For handlers of `engine::ImmediateInterface::OnDraw`.
class GUIUtils {
public:
    /// Wrapped at the rectangle's right side.
    static void Label(const engine::Rectangle& rect, const std::string& text, const GUIStyle& style);
    /// Letters with an edge one pixel wide, readable over any picture, wrapped at the rectangle's right side.
    /// The rectangle counts from the upper left of the screen.
    static void OutlinedLabel(const engine::Rectangle& rect, const std::string& text, const GUIStyle& style,
                              const engine::Color& outline_color);
};

}
