#include "quillory/base/gui/GUIUtils.h"

#include <imgui.h>

using engine::Color;
using engine::Rectangle;
using engine::vec2;

namespace Quillory {

namespace {

void Write(const Rectangle& rect, const std::string& text, const GUIStyle& style, const Color& color) {
    const ImU32 packed = ImGui::ColorConvertFloat4ToU32({color.r, color.g, color.b, color.a});
    const auto draw = [&](float x) {
        ImGui::GetForegroundDrawList()->AddText(ImGui::GetFont(), style.font_size, {x, rect.min.y}, packed,
                                                text.data(), text.data() + text.size(), rect.size.x);
    };
    draw(rect.min.x);
    if (style.is_bold) draw(rect.min.x + 1);
}

}

void GUIUtils::Label(const Rectangle& rect, const std::string& text, const GUIStyle& style) {
    Write(rect, text, style, style.text_color);
}

void GUIUtils::OutlinedLabel(const Rectangle& rect, const std::string& text, const GUIStyle& style,
                             const Color& outline_color) {
    for (const vec2 shift : {vec2(-1, 0), vec2(1, 0), vec2(0, -1), vec2(0, 1)})
        Write({rect.min + shift, rect.size}, text, style, outline_color);
    Write(rect, text, style, style.text_color);
}

}
