#include "tessary/dollhouse/eggs/DollhouseEgg.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/collection/kaps/KapVisualsWorld.h"
#include "tessary/shared/animation/characters/EggAnimationsController.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Tween;
using Tessary::Shared::AudioController;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseEgg> registered{"DollhouseEgg"};

constexpr float REVEAL_TIME = 0.5f;
/// Bits of shell fly before the egg.
constexpr float BEFORE_EGG = 0.01f;

}

void DollhouseEgg::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animController", animController);
    field("kapVisuals", kapVisuals);
    field("objectToScale", objectToScale);
    field("appearParticles", appearParticles);
    field("appearSfx", appearSfx);
    field("isSfxSpatial", isSfxSpatial);
    field("crackParticlesPrefab", crackParticlesPrefab);
    field("crackSfxList", crackSfxList);
    field("hatchParticlesPrefab", hatchParticlesPrefab);
    field("hatchParticlesOffset", hatchParticlesOffset);
    field("hatchParticlesSfx", hatchParticlesSfx);
    field("hintPosSettings", hintPosSettings);
}

void DollhouseEgg::OnWake() {
    hintPosSettings.TrySetHintPos(*objectToScale);
}

void DollhouseEgg::InitEgg(const Collection::AnimalData& animal, Ref<engine::Camera> camera,
                           engine::Callback<DollhouseEgg&> newOnEggCracked,
                           engine::Callback<DollhouseEgg&> newOnEggHatched) {
    animalKey = animal.FullKey();
    Object().name = "DollhouseEgg_" + animalKey;
    objectToScale->name = "Egg_" + animalKey;
    animController->Init(animal.Species, animal.EggSprite);
    if (kapVisuals) kapVisuals->SetVisuals(animal, Collection::KapType::None, false);
    gameCamera = camera;
    onEggCracked = std::move(newOnEggCracked);
    onEggHatched = std::move(newOnEggHatched);
    isHatched = false;
}

// --- coming and going --------------------------------------------------------------------------------------

void DollhouseEgg::Show(float time) {
    const Action onStart(this, [this] {
        if (appearParticles) appearParticles->Play();
        AudioController::PlaySoundOnObject(appearSfx, &Object(), {.spatial = isSfxSpatial});
    });
    scaleTweenId =
        Tween::Scale(*objectToScale, vec3(1), time, {.easing = engine::Ease::OutBack, .onStart = onStart});
}

void DollhouseEgg::Hide(float time) {
    scaleTweenId = Tween::Scale(*objectToScale, vec3(0), time);
}

void DollhouseEgg::PlayDisappearAnimation(Action callback) {
    animController->Object().SetActive(false);
    if (!kapVisuals) return callback();
    SceneObject& kap = kapVisuals->Object();
    kap.SetParent(Object().Parent());
    kapVisuals->ShowMaskTransform(REVEAL_TIME, {this, [this, callback] {
                                                    kapVisuals->Object().SetParent(&Object());
                                                    kapVisuals->Object().SetFirstSibling();
                                                    kapVisuals->ResetMaskTransform();
                                                    callback();
                                                }});
}

void DollhouseEgg::ResetEgg() {
    animController->Object().SetActive(true);
    animController->Reset();
    onEggHatched = {};
    if (kapVisuals) kapVisuals->ResetVisuals();
}

// --- taps --------------------------------------------------------------------------------------------------

void DollhouseEgg::OnClickEnd(vec3 touchPos) {
    if (!std::exchange(isBeingClicked, false) || !animController->TryHatch()) return;
    if (animController->IsHatchingComplete()) {
        isHatched = true;
        PlayHatchEffect();
        onEggHatched(*this);
    } else {
        onEggCracked(*this);
        PlayCrackEffect(touchPos);
    }
}

void DollhouseEgg::PlayCrackEffect(vec3 touchPos) const {
    const float depth = Object().Position().z;
    const float distance = depth - gameCamera->Object().Position().z;
    const vec3 point = gameCamera->ScreenToWorld({touchPos.x, touchPos.y, distance});
    engine::Instantiate(*crackParticlesPrefab, Object().Parent())
        .SetPosition({point.x, point.y, depth - BEFORE_EGG});
    AudioController::PlayRandomSound(crackSfxList);
}

void DollhouseEgg::PlayHatchEffect() const {
    engine::Instantiate(*hatchParticlesPrefab, Object().Parent())
        .SetPosition(Object().Position() + hatchParticlesOffset);
    AudioController::PlayOnce(hatchParticlesSfx);
}

}
