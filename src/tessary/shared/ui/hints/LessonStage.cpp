#include "tessary/shared/ui/hints/LessonStage.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/shared/ui/hints/HintHand.h"

namespace Tessary::Shared::UI {

void LessonStage::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("hintHand", hintHand);
    field("backgroundOverlay", backgroundOverlay);
}

void LessonStage::OnWake() {
    backgroundOverlay->Object().SetActive(false);
}

void LessonStage::ShowOverlay(float time) {
    if (backgroundOverlay->Object().IsActive()) return;
    backgroundOverlay->Object().SetActive(true);
    FadeOverlay(1, time, {});
}

void LessonStage::HideOverlay(float time) {
    if (!backgroundOverlay->Object().IsActive()) return;
    FadeOverlay(0, time, {this, [this] { backgroundOverlay->Object().SetActive(false); }});
}

void LessonStage::FadeOverlay(float target, float time, Action onEnd) {
    fading = engine::Tween::Value<float>(this, overlayAlphaValue, target, time,
                                         {this, &LessonStage::SetOverlayAlpha}, {.onEnd = std::move(onEnd)});
}

}
