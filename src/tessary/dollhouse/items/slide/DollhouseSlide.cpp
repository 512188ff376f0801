#include "tessary/dollhouse/items/slide/DollhouseSlide.h"

#include "engine/animation/SplineAnimator.h"
#include "engine/physics/Collider2D.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/rules/HouseModel.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

using Tessary::Shared::AudioController;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseSlide> registered{"DollhouseSlide"};
}

void DollhouseSlide::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("splineContainer", splineContainer);
    field("splineAnimate", splineAnimate);
    field("slideRotationMultiplier", slideRotationMultiplier);
    field("animalSitAnimation", animalSitAnimation);
    field("leftAnimation", leftAnimation);
    field("rightAnimation", rightAnimation);
    field("slideLoopSfx", slideLoopSfx);
    field("landSfx", landSfx);
    field("sfxVolume", sfxVolume);
}

void DollhouseSlide::OnWake() {
    // A big thing needs to grow little to be noticed.
    scaleMultiplier = 1.01f;
    DollhouseItemBase::OnWake();
    placeAtRest = animalParent->LocalPosition();
    // What it carries keeps its own size.
    splineAnimate->Object().SetLocalScale(vec3(1) / Object().LocalScale());
}

// --- how they come -----------------------------------------------------------------------------------

vec3 DollhouseSlide::GetAnimalJumpPosition(const AnimalModel* animal) const {
    if (animal) animalParent->SetPosition(splineContainer->Nearest(animal->Position()).position);
    return DollhouseItemBase::GetAnimalJumpPosition(animal);
}

void DollhouseSlide::OnContactBegan(const engine::Contact& contact) {
    auto* animal = contact.other->Object().Find<DollhouseAnimal>();
    if (!animal) return;
    const AnimalState state = animal->CurrentState();
    if (state != AnimalState::Fall && state != AnimalState::Thrown) return;
    // It may stand behind the wall of a locked room.
    if (!animal->House().IsUsable(*this)) return;
    animal->TakeItem(*this);
    animal->TargetJumpPos = GetAnimalJumpPosition(animal);
    animal->SetState(AnimalState::Jump);
}

// --- a ride ------------------------------------------------------------------------------------------

void DollhouseSlide::StartInteraction(DollhouseAnimal& animal, Action onCompleted) {
    EndInteraction();
    auto& carrier = engine::Instantiate(*splineAnimate, &Object());
    carrier.Play();
    carrier.SetShare(splineContainer->Nearest(animal.Position()).share);
    animal.SetParent(carrier.Object());
    animal.Object().SetLocalPosition(vec3(0));
    animalParent->SetLocalPosition(placeAtRest);

    auto& ride = slideInteractionData[animal.AnimalKey()];
    ride.splineAnimate = carrier;
    ride.slideAudioObject = AudioController::PlaySoundOnObject(
        slideLoopSfx, &animal.Object(), {.spatial = true, .loop = true, .volume = sfxVolume});
    ride.slidingCoroutine = Run(Slide(animal, std::move(onCompleted)));
}

Routine DollhouseSlide::Slide(Ref<DollhouseAnimal> animal, Action onCompleted) {
    co_await Interact(animal);
    EndSliding(*animal);
    AudioController::PlaySoundAt(landSfx, animal->Object(), sfxVolume);
    onCompleted();
}

Routine DollhouseSlide::Interact(Ref<DollhouseAnimal> animal) {
    const auto carrier = slideInteractionData[animal->AnimalKey()].splineAnimate;
    animal->AnimController().PlayAnimation(animalSitAnimation, true);

    float lastX = carrier->Object().Position().x;
    float lastMovement = 0;
    while (carrier->IsPlaying()) {
        co_await engine::NextFrame;
        const float x = carrier->Object().Position().x;
        const float movement = x - std::exchange(lastX, x);
        if (lastMovement <= 0 && movement > 0) animal->AnimController().PlayAnimation(rightAnimation, true);
        if (lastMovement >= 0 && movement < 0) animal->AnimController().PlayAnimation(leftAnimation, true);
        lastMovement = movement;
        Lean(*animal, movement);
    }
}

void DollhouseSlide::Lean(DollhouseAnimal& animal, float movement) const {
    constexpr float SMOOTH_TIME = 0.05f;
    const float frameTime = engine::Time::Delta();
    if (frameTime <= 0) return;
    const float target = movement / frameTime * slideRotationMultiplier;
    float velocity = 0;
    const float angle =
        engine::SmoothDampAngle(animal.Object().LocalAngles().z, target, velocity, SMOOTH_TIME, frameTime);
    animal.Object().SetLocalAngles({0, 0, angle});
}

void DollhouseSlide::CancelInteraction(DollhouseAnimal& animal) {
    if (!IsSliding(animal)) return;
    Stop(slideInteractionData[animal.AnimalKey()].slidingCoroutine);
    EndSliding(animal);
}

void DollhouseSlide::EndSliding(DollhouseAnimal& animal) {
    const auto ride = slideInteractionData.extract(animal.AnimalKey());
    if (ride.mapped().slideAudioObject) ride.mapped().slideAudioObject->StopAndReturnToPool(0);
    // Upright, and no longer below what goes now.
    animal.ResetParent();
    ride.mapped().splineAnimate->Object().Destroy();
}

bool DollhouseSlide::IsSliding(const DollhouseAnimal& animal) const {
    return slideInteractionData.contains(animal.AnimalKey());
}

}
