#include "tessary/hexgame/combo/ComboEffect.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/text/Placeholders.h"
#include "engine/ui/letters/Text.h"
#include "tessary/hexgame/combo/ComboController.h"
#include "tessary/shared/animation/AnimationsHelper.h"

namespace Tessary::HexGame {

using Shared::AnimationsHelper::Scale;

namespace {
const engine::Registered<ComboEffect> registered{"ComboEffect"};
}

void ComboEffect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroup", sortingGroup);
    field("text", text);
    field("textEffect", textEffect);
    field("particles", particles);
}

void ComboEffect::ShowCombo(int count, const ComboSettings& settings, float delay, Action onShown,
                            Action onHidden) {
    text->SetText(engine::FillIn("连击<br>+{0}", {std::to_string(count)}));
    textEffect->SetSettings(settings.textEffectSettings);
    const auto hide = [this, onShown, onHidden] {
        onShown();
        Hide(onHidden);
    };
    Show({this, hide}, delay, settings.scaleMultiplier);
}

void ComboEffect::Show(Action callback, float delay, float scaleMultiplier) {
    Object().SetLocalScale(0);
    Scale(Object(), scaleTweenId, vec3(scaleMultiplier), SHOW_TIME,
          {.delay = delay, .easing = engine::Ease::OutBack, .onEnd = std::move(callback)});
    engine::After(this, delay, [this] {
        particles->Object().SetActive(true);
        particles->Play();
    });
}

void ComboEffect::Hide(Action callback) {
    Scale(Object(), scaleTweenId, vec3(0), HIDE_TIME,
          {.delay = HIDE_DELAY, .easing = engine::Ease::InBack, .onEnd = std::move(callback)});
}

void ComboEffect::SetSortingOrder(int order) {
    sortingGroup->order = order;
}

}
