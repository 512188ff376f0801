#pragma once
#include "engine/maths/Curve.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Lets an element change from one colour to another.
class FadeRTEffect : public engine::Component {
public:
    void PerformFade();
    void PerformFade(engine::Color starting, engine::Color ending, float time, float delay);
    void PerformInverseFade(float time, float delay);
    void Cancel() { fading.Cancel(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override { Cancel(); }

private:
    Ref<engine::SceneObject> objectToFade;
    float initialDelay = 0.25f;
    float overTime = 0.5f;
    engine::Curve fadeCurve = engine::Curve::Line({0, 0}, {1, 1});
    engine::Color startingColor{0, 0, 0, 0};
    engine::Color endingColor{0, 0, 0, 1};
    engine::TweenSlot fading;
};

}
