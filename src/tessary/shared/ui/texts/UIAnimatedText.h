#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Label;
}

namespace Tessary::Shared::UI {

/// A text that pops in and shrinks away.
class UIAnimatedText : public Component {
public:
    void SetText(std::string newText);
    /// From nothing, even if it was there.
    void Appear(float time, float delay);
    void Disappear(float time);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> text;
    engine::Ease scaleEase = engine::Ease::OutBack;
    engine::TweenSlot scaleTweenId;
};

}
