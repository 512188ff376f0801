#include "tessary/shared/ui/texts/ColorTextEffect.h"

#include "engine/text/Utf8.h"
#include "engine/ui/letters/Text.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<ColorTextEffect> registered{"ColorTextEffect"};

int CountCharacters(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) engine::TakeCharacter(text);
    return count;
}
}

void ColorTextEffect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("text", text);
    field("applyOnUpdate", applyOnUpdate);
    field("textStart", textStart);
    field("highlightedText", highlightedText);
    field("textEnd", textEnd);
    field("textGradient", textGradient);
    field("gradientType", gradientType);
}

void ColorTextEffect::SetText(std::string newTextStart, std::string newHighlightedText,
                              std::string newTextEnd, Look look) {
    textStart = std::move(newTextStart);
    highlightedText = std::move(newHighlightedText);
    textEnd = std::move(newTextEnd);
    textGradient = std::move(look.gradient);
    gradientType = look.type;
    applyOnUpdate = look.applyOnUpdate;
    WriteText();
}

void ColorTextEffect::WriteText() {
    text->SetText(textStart + highlightedText + textEnd);
    const int start = CountCharacters(textStart);
    ApplyGradient(textGradient, gradientType, start, start + CountCharacters(highlightedText));
}

void ColorTextEffect::ApplyGradient(const engine::Gradient& gradient, TextEffectGradientType type,
                                    std::optional<int> charStartIndex, std::optional<int> charEndIndex) {
    const auto characters = text->Characters();
    const int count = static_cast<int>(characters.size());
    const int start = std::max(charStartIndex.value_or(0), 0);
    const int end = std::min(charEndIndex.value_or(count), count);
    for (int i = start; i < end; ++i) {
        // Bottom left, top left, top right, bottom right.
        auto& colors = characters[i].colors;
        if (type == TextEffectGradientType::Horizontal) {
            const float length = static_cast<float>(end - start);
            colors[0] = colors[1] = gradient.At(static_cast<float>(i - start) / length);
            colors[2] = colors[3] = gradient.At(static_cast<float>(i + 1 - start) / length);
        } else {
            colors[1] = colors[2] = gradient.At(0);
            colors[0] = colors[3] = gradient.At(1);
        }
    }
    if (start < end) text->PushCharacters();
}

void ColorTextEffect::OnUpdate() {
    // The colours go whenever something else arranges the text anew.
    if (applyOnUpdate && !engine::AreSame(Object().WorldScale(), vec3(0))) WriteText();
}

}
