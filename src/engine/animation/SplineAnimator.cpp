#include "engine/animation/SplineAnimator.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

const Registered<SplineAnimator> registered{Registered<SplineAnimator>("SplineAnimator")
                                                .Calls("Play", &SplineAnimator::Play)
                                                .Calls("Stop", &SplineAnimator::Stop)};

/// When an easing has come so far.
float TimeOf(Ease ease, float share) {
    if (share <= 0 || share >= 1) return std::clamp(share, 0.0f, 1.0f);
    float early = 0, late = 1;
    for (int halving = 0; halving < 20; ++halving) {
        const float middle = (early + late) / 2;
        (Eased(ease, middle) < share ? early : late) = middle;
    }
    return late;
}

}

void SplineAnimator::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("spline", spline);
    field("duration", duration);
    field("ease", ease);
    field("turns", turns);
    field("playsWhenEnabled", playsWhenEnabled);
}

void SplineAnimator::OnEnable() {
    if (playsWhenEnabled) Play();
}

void SplineAnimator::Play() {
    isPlaying = true;
    SetShare(0);
}

void SplineAnimator::SetShare(float share) {
    time = TimeOf(ease, share);
    Carry();
}

void SplineAnimator::OnUpdate() {
    if (!isPlaying) return;
    time = duration > 0 ? std::min(time + Time::Delta() / duration, 1.0f) : 1;
    isPlaying = time < 1;
    Carry();
}

void SplineAnimator::Carry() {
    if (!spline) return;
    Object().SetPosition(spline->PositionAt(Share()));
    if (turns) {
        const vec3 ahead = spline->DirectionAt(Share());
        Object().SetRotation(FromAngles({0, 0, glm::degrees(std::atan2(ahead.y, ahead.x))}));
    }
}

}
