#include "quillory/club/controls/effects/FadeRTEffect.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/layout/Layout.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<FadeRTEffect> registered{
    engine::Registered<FadeRTEffect>("FadeRTEffect")
        .Calls("PerformFade", static_cast<void (FadeRTEffect::*)()>(&FadeRTEffect::PerformFade))};
}

void FadeRTEffect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("objectToFade", objectToFade);
    field("initialDelay", initialDelay);
    field("overTime", overTime);
    field("fadeCurve", fadeCurve);
    field("startingColor", startingColor);
    field("endingColor", endingColor);
}

void FadeRTEffect::PerformFade() {
    PerformFade(startingColor, endingColor, overTime, initialDelay);
}

void FadeRTEffect::PerformInverseFade(float time, float delay) {
    PerformFade(endingColor, startingColor, time, delay);
}

void FadeRTEffect::PerformFade(engine::Color starting, engine::Color ending, float time, float delay) {
    auto& graphic = objectToFade->Get<engine::Graphic>();
    graphic.SetColor(starting);
    fading = engine::Tween::Tint(graphic, ending, time,
                                 {.delay = delay,
                                  .easing = std::make_shared<const engine::Curve>(fadeCurve),
                                  .onStep = {&graphic, [this] { engine::Layout::Rebuild(*objectToFade); }}});
}

}
