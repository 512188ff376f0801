#include "tessary/dollhouse/items/kitchen/ToasterFood.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/time/Time.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<ToasterFood> registered{"ToasterFood"};

constexpr float MOVE_DURATION_SECONDS = 1.1f;
/// In the paw, before it is eaten.
constexpr float SUSPEND_DURATION_SECONDS = 0.1f;

}

void ToasterFood::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scaleCurve", scaleCurve);
    field("scaleMultiplier", scaleMultiplier);
    field("movementCurve", movementCurve);
    field("popOutHeight", popOutHeight);
    field("spriteRenderer", spriteRenderer);
}

void ToasterFood::OnWake() {
    defaultScale = Object().LocalScale();
    initialLocalPosition = Object().LocalPosition();
}

Routine ToasterFood::PopOut(Asset<engine::Sprite> foodSprite, Ref<SceneObject> target) {
    if (foodSprite) spriteRenderer->sprite = foodSprite;
    Object().SetActive(true);
    for (float time = 0; time < MOVE_DURATION_SECONDS; time += engine::Time::Delta()) {
        Fly(time / MOVE_DURATION_SECONDS, target->LocalPosition());
        co_await engine::NextFrame;
    }
    Fly(1, target->LocalPosition());
    co_await Seconds(SUSPEND_DURATION_SECONDS);
    CancelPopup();
}

void ToasterFood::Fly(float share, vec3 target) {
    const float height = share < 1 ? movementCurve.At(share) * popOutHeight * 10 : 0;
    const float bump = share < 1 ? scaleCurve.At(share) * scaleMultiplier : 0;
    const vec2 way = engine::Mix(vec2(initialLocalPosition), vec2(target), share);
    Object().SetLocalPosition({way.x, way.y + height, 0});
    Object().SetLocalScale(defaultScale * share + vec3(bump, bump, 0));
}

void ToasterFood::CancelPopup() {
    Object().SetActive(false);
    Object().SetLocalPosition(initialLocalPosition);
    Object().SetLocalScale(defaultScale);
}

}
