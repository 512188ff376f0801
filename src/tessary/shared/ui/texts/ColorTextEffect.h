#pragma once
#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace engine {
class Text;
}

namespace Tessary::Shared::UI {

enum class TextEffectGradientType { Horizontal, Vertical };

/// Colours the middle part of a text.
class ColorTextEffect : public Component {
public:
    struct Look {
        engine::Gradient gradient;
        TextEffectGradientType type = TextEffectGradientType::Horizontal;
        /// The colours outlast everything that writes the text anew.
        bool applyOnUpdate = false;
    };
    void SetText(std::string textStart, std::string highlightedText, std::string textEnd, Look look);
    /// From one character up to another, the whole text without them.
    void ApplyGradient(const engine::Gradient& gradient, TextEffectGradientType gradientType,
                       std::optional<int> charStartIndex = {}, std::optional<int> charEndIndex = {});

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    void WriteText();

    Ref<engine::Text> text;
    bool applyOnUpdate = false;
    std::string textStart;
    std::string highlightedText;
    std::string textEnd;
    engine::Gradient textGradient;
    TextEffectGradientType gradientType = TextEffectGradientType::Horizontal;
};

}
