#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/rules/ItemModel.h"

namespace Tessary::Dollhouse {

using engine::Time;
using Shared::AnimalAnim;

// --- in the child's hand -----------------------------------------------------------------------------

bool DollhouseAnimal::CanDrag() const {
    return CanEnterState(AnimalState::Drag) && House().IsTouchEnabled();
}

void DollhouseAnimal::OnDragStart(vec3 touchPos) {
    SetState(AnimalState::Drag);
    touchOffset = Position() - House().CameraController().ScreenToWorldPoint(touchPos);
    previousTouch = vec2(touchPos);
    trail = vec2(Position());
    Velocity = vec3(0);
    lastTouched = Time::Now();
    bodySwing.HangFrom(-vec2(touchOffset) / Object().LocalScale().y);
}

void DollhouseAnimal::OnDragContinue(vec3 touchPos, engine::TouchPhase) {
    if (CurrentState() != AnimalState::Drag) return;
    lastTouched = Time::Now();
    const vec3 before = Position();
    touchOffset.z -= Time::Delta() * zAxisDragSpeed;
    const vec3 finger = House().CameraController().ScreenToWorldPoint(touchPos);
    Object().SetPosition(House().GetClampedPosition(finger + touchOffset));
    ClampAnimalInBounds();

    const vec2 place(Position());
    Velocity = vec3(dragSpeed * (place - trail), 0);
    trail = engine::Mix(place, trail, std::exp(-dragSpeed * Time::Delta()));

    HoverOver(House().TryGetTargetItem(Body()));
    House().CameraController().TryMoveCamera(previousTouch, vec2(touchPos), vec2(Position() - before));
    previousTouch = vec2(touchPos);
}

void DollhouseAnimal::LetGo(bool tryPlace) {
    // It may have been called away, out of the child's hand.
    if (CurrentState() == AnimalState::Drag) CancelDrag(tryPlace);
}

bool DollhouseAnimal::IsForgottenByFinger() const {
    constexpr double PATIENCE = 0.25;
    return Time::Now() - lastTouched > PATIENCE;
}

// --- thrown by an item -------------------------------------------------------------------------------

Routine DollhouseAnimal::JumpTo(vec3 target, float duration, float height,
                                engine::Callback<float> onProgress) {
    constexpr float LANDING = 0.9f;
    const vec3 start = Position();
    bool isLanding = false;
    animController->PlayAnimation(
        AnimalAnim::JumpStartEnd, false,
        {this, [this] { animController->PlayAnimation(AnimalAnim::JumpMiddle, true); }});
    for (float time = 0; time < duration; time += Time::Delta()) {
        const float share = time / duration;
        const float rise = std::sin(share * glm::pi<float>()) * height;
        Object().SetPosition(engine::Mix(start, target, share) + vec3(0, rise, 0));
        onProgress(share);
        if (!isLanding && share >= LANDING) {
            isLanding = true;
            animController->PlayAnimation(AnimalAnim::JumpStartEnd, false);
        }
        co_await engine::NextFrame;
    }
    Object().SetPosition(target);
}

}
