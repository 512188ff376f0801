#pragma once

namespace engine {

enum class HorizontalAlign { Left, Centre, Right };
enum class VerticalAlign { Top, Middle, Bottom };

/// How much of the free room lies to the left of something, or above it.
constexpr float ShareBefore(HorizontalAlign align) {
    return align == HorizontalAlign::Left ? 0.0f : align == HorizontalAlign::Centre ? 0.5f : 1.0f;
}
constexpr float ShareBefore(VerticalAlign align) {
    return align == VerticalAlign::Top ? 0.0f : align == VerticalAlign::Middle ? 0.5f : 1.0f;
}

}
