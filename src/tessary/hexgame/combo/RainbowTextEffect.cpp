#include "tessary/hexgame/combo/RainbowTextEffect.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/letters/Text.h"

namespace Tessary::HexGame {

namespace {

const engine::Registered<RainbowTextEffect> registered{"RainbowTextEffect"};

void SetColors(engine::TextCharacter& character, const engine::Color& left, const engine::Color& right) {
    character.colors = {left, left, right, right};
}

}

void RainbowTextEffectSettings::Fields(engine::FieldVisitor& field) {
    field("textEffectStyle", textEffectStyle);
    field("textGradient", textGradient);
}

void RainbowTextEffect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("text", text);
    field("textGradient", textGradient);
    field("textEffectStyle", textEffectStyle);
    field("applyOnUpdate", applyOnUpdate);
}

void RainbowTextEffect::SetSettings(const RainbowTextEffectSettings& settings) {
    textEffectStyle = settings.textEffectStyle;
    textGradient = settings.textGradient;
    TryApplyEffect();
    applyOnUpdate = true;
}

void RainbowTextEffect::TryApplyEffect() {
    if (!text || text->Characters().empty()) return;
    if (textEffectStyle == RainbowTextEffectStyle::Horizontal) {
        ApplyHorizontalGradient();
    } else {
        ApplySimpleGradient();
    }
    text->PushCharacters();
}

void RainbowTextEffect::ApplySimpleGradient() {
    const auto characters = text->Characters();
    const float count = static_cast<float>(characters.size());
    float index = 0;
    for (engine::TextCharacter& character : characters) {
        SetColors(character, textGradient.At(index / count), textGradient.At((index + 1) / count));
        ++index;
    }
}

void RainbowTextEffect::ApplyHorizontalGradient() {
    const auto characters = text->Characters();
    const engine::TextLine& longest = *std::ranges::max_element(text->Lines(), {}, &engine::TextLine::width);
    float left = 0;
    float right = 0;
    bool isFirst = true;
    for (const engine::TextCharacter& character : characters.subspan(longest.first, longest.count)) {
        if (!character.isVisible) continue;
        if (std::exchange(isFirst, false)) left = character.left;
        right = character.right;
    }
    if (left == right) return;
    const auto at = [&](float x) { return textGradient.At(1 - std::abs((right - x) / (right - left))); };
    for (engine::TextCharacter& character : characters)
        SetColors(character, at(character.left), at(character.right));
}

void RainbowTextEffect::OnUpdate() {
    if (!applyOnUpdate) return;
    const vec3 scale = Object().WorldScale();
    if (engine::AreSame(scale, prevLossyScale)) return;
    prevLossyScale = scale;
    TryApplyEffect();
}

}
