#pragma once
#include "engine/objects/routines/Tween.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/shared/ui/buttons/IHintObject.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Camera;
class ParticleSystem;
}
namespace Tessary::Collection {
class AnimalData;
class KapVisualsWorld;
}
namespace Tessary::Shared {
class EggAnimationsController;
}

namespace Tessary::Dollhouse {

/// The egg of an animal that waits: each tap cracks it further, the last one lets the animal out.
class DollhouseEgg : public Component, public Quillory::IClickable {
public:
    void InitEgg(const Collection::AnimalData& animal, Ref<engine::Camera> camera,
                 engine::Callback<DollhouseEgg&> newOnEggCracked,
                 engine::Callback<DollhouseEgg&> newOnEggHatched);
    const std::string& AnimalKey() const { return animalKey; }
    bool IsHatched() const { return isHatched; }
    const Shared::UI::HintPosSettings& HintPosSettings() const { return hintPosSettings; }

    /// Taps crack it.
    void EnableInteraction(bool enable) { isInteractable = enable; }
    void Show(float time);
    /// Without time it is gone at once.
    void Hide(float time);
    /// After it has hatched.
    void PlayDisappearAnimation(Action callback);
    /// Whole again, for another animal.
    void ResetEgg();

    bool CanClick() const override { return isInteractable; }
    void OnClickStart(vec3) override { isBeingClicked = true; }
    void OnClickEnd(vec3 touchPos) override;
    void OnClickCanceled(vec3) override { isBeingClicked = false; }
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void PlayCrackEffect(vec3 touchPos) const;
    void PlayHatchEffect() const;

    Ref<Shared::EggAnimationsController> animController;
    /// Behind the egg; may be nothing.
    Ref<Collection::KapVisualsWorld> kapVisuals;
    Ref<SceneObject> objectToScale;
    Ref<engine::ParticleSystem> appearParticles;
    Asset<engine::AudioClip> appearSfx;
    bool isSfxSpatial = false;
    Ref<SceneObject> crackParticlesPrefab;
    std::vector<Asset<engine::AudioClip>> crackSfxList;
    Ref<SceneObject> hatchParticlesPrefab;
    vec3 hatchParticlesOffset{0};
    Asset<engine::AudioClip> hatchParticlesSfx;
    Shared::UI::HintPosSettings hintPosSettings;

    std::string animalKey;
    Ref<engine::Camera> gameCamera;
    engine::Callback<DollhouseEgg&> onEggCracked;
    engine::Callback<DollhouseEgg&> onEggHatched;
    bool isHatched = false;
    bool isInteractable = false;
    bool isBeingClicked = false;
    engine::TweenSlot scaleTweenId;
};

}
