#include "tessary/dollhouse/kaps/DollhouseKap.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/sound/AudioClip.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/kaps/KapVisualsBase.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Dollhouse {

using engine::Ease;
using engine::Tween;

namespace {

const engine::Registered<DollhouseKap> registered{"DollhouseKap"};

void PlaySfx(const Asset<engine::AudioClip>& sfx) {
    Shared::AudioController::PlayOnce(sfx);
}

}

void DollhouseKap::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("kapVisuals", kapVisuals);
    field("startScale", startScale);
    field("endScale", endScale);
    field("targetRotationX", targetRotationX);
    field("targetHeightAboveFloor", targetHeightAboveFloor);
    field("dropSfx", dropSfx);
    field("animalAppearParticles", animalAppearParticles);
    field("maskTransform", maskTransform);
    field("sortingGroup", sortingGroup);
    field("poofParticlesPrefab", poofParticlesPrefab);
    field("poofSfx", poofSfx);
}

void DollhouseKap::SetSortingOrder(int order) {
    sortingGroup->order = order;
}

void DollhouseKap::Show(const std::string& animalKey, vec3 position) {
    const auto animal = Collection::AnimalManager::Instance->GetAnimal(animalKey);
    kapVisuals->SetVisuals(*animal, Collection::KapType::Adult, false);
    Object().SetPosition(position);
    Object().SetRotation({1, 0, 0, 0});
    Object().SetLocalScale(0);
}

// --- for a locked room -------------------------------------------------------------------------------

void DollhouseKap::Appear(const std::string& animalKey, vec3 position, float targetScale, float time) {
    Show(animalKey, position);
    const vec3 scale(targetScale, targetScale, 1);
    Tween::Scale(Object(), scale, time, {.easing = Ease::OutBack});
    engine::Instantiate(*poofParticlesPrefab, Object().Parent(), {position}).SetLocalScale(scale);
    PlaySfx(poofSfx);
}

void DollhouseKap::Glow(float time, float delay) {
    kapVisuals->EnableGlow(true);
    kapVisuals->ShowGlow(time, delay);
}

void DollhouseKap::HideGlow(float time, float delay) {
    kapVisuals->HideGlow(time, delay, {this, [this] { kapVisuals->EnableGlow(false); }});
}

void DollhouseKap::MoveTo(vec3 position, float targetScale, float time, Ease ease, Action onMoved) {
    Tween::Scale(Object(), {targetScale, targetScale, 1}, time, {.easing = ease});
    Tween::Move(Object(), position, time, {.easing = ease, .onEnd = std::move(onMoved)});
}

// --- for an animal that was called -------------------------------------------------------------------

void DollhouseKap::FallIntoDollhouse(DollhouseCameraController& camera, Fall fall) {
    constexpr float BEFORE_THE_CAMERA = 1;
    Show(fall.animalKey, camera.GetCamera().Object().Position() + vec3(0, 0, BEFORE_THE_CAMERA));
    Run(PlayFall(camera, std::move(fall)));
}

Routine DollhouseKap::PlayFall(Ref<DollhouseCameraController> camera, Fall fall) {
    constexpr float POP_TIME = 0.25f;
    constexpr float FLIGHT_TIME = 0.5f;
    constexpr float FLIP_TIME = 0.2f;
    constexpr float DROP_TIME = 0.2f;
    co_await Tween::Scale(Object(), {startScale, startScale, 1}, POP_TIME, {.easing = Ease::OutBack});

    Tween::RotateBy(Object(), {targetRotationX, 0, 0}, FLIP_TIME,
                    {.delay = FLIGHT_TIME - FLIP_TIME, .easing = Ease::InOutQuad});
    // It is two units wide and held in its middle.
    const vec3 landing = fall.landing + vec3(0, endScale, 0);
    if (fall.cameraTarget) camera->ZoomTo(*fall.cameraTarget, FLIGHT_TIME, 0, Ease::InOutQuad);
    engine::Answer<> arrived;
    MoveTo(landing + vec3(0, targetHeightAboveFloor, 0), endScale, FLIGHT_TIME, Ease::InOutQuad, arrived);
    co_await arrived;
    fall.onKapMoved();
    co_await Tween::Move(Object(), landing, DROP_TIME, {.easing = Ease::InBack});

    constexpr float REVEAL_TIME = 0.125f;
    constexpr float OPENING_TIME = 0.5f;
    constexpr float LINGERING_TIME = 1;
    PlaySfx(dropSfx);
    animalAppearParticles->Object().SetRotation({1, 0, 0, 0});
    animalAppearParticles->Play();
    Tween::Scale(*maskTransform, {3, 3, 1}, OPENING_TIME, {.easing = Ease::InQuad});
    co_await Seconds(REVEAL_TIME);
    fall.onAnimalRevealed();
    co_await Seconds(OPENING_TIME - REVEAL_TIME + LINGERING_TIME);
    fall.onKapDisappeared();
}

}
