#pragma once
#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace engine {
class Text;
}

namespace Tessary::HexGame {

/// Colours run once over all characters, or across each line alike.
enum class RainbowTextEffectStyle { ByCharacter, Horizontal };

struct RainbowTextEffectSettings {
    RainbowTextEffectStyle textEffectStyle = RainbowTextEffectStyle::ByCharacter;
    engine::Gradient textGradient;

    void Fields(engine::FieldVisitor& field);
};

/// Gives a text the colours of a gradient.
class RainbowTextEffect : public Component {
public:
    /// From then on, the colours outlast every change of the text's size.
    void SetSettings(const RainbowTextEffectSettings& settings);
    void TryApplyEffect();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    void ApplySimpleGradient();
    void ApplyHorizontalGradient();

    Ref<engine::Text> text;
    engine::Gradient textGradient;
    RainbowTextEffectStyle textEffectStyle = RainbowTextEffectStyle::ByCharacter;
    bool applyOnUpdate = false;
    /// When it was last coloured.
    vec3 prevLossyScale{0};
};

}
