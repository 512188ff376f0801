#include "tessary/shared/ui/texts/UIAnimatedText.h"

#include "engine/ui/Label.h"
#include "tessary/shared/animation/AnimationsHelper.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<UIAnimatedText> registered{"UIAnimatedText"};
}

void UIAnimatedText::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("text", text);
    field("scaleEase", scaleEase);
}

void UIAnimatedText::SetText(std::string newText) {
    text->SetText(std::move(newText));
}

void UIAnimatedText::Appear(float time, float delay) {
    Object().SetActive(true);
    Object().SetLocalScale(0);
    AnimationsHelper::Scale(Object(), scaleTweenId, vec3(1), time, {.delay = delay, .easing = scaleEase});
}

void UIAnimatedText::Disappear(float time) {
    AnimationsHelper::Scale(Object(), scaleTweenId, vec3(0), time,
                            {.onEnd = {this, [this] { Object().SetActive(false); }}});
}

}
