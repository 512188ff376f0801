#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class ParticleSystem;
class SortingGroup;
}
namespace Tessary::Collection {
class KapVisualsBase;
}

namespace Tessary::Dollhouse {

class DollhouseCameraController;

/// A kap in the world of the house: one that falls and lets out its animal, or one that flies to a locked
/// room. Whoever made it destroys it.
class DollhouseKap : public Component {
public:
    void SetSortingOrder(int order);

    // --- for a locked room -----------------------------------------------------------------------
    /// Pops up with a poof and grows to this scale.
    void Appear(const std::string& animalKey, vec3 position, float targetScale, float time);
    void Glow(float time, float delay);
    void HideGlow(float time, float delay);
    void MoveTo(vec3 position, float targetScale, float time, engine::Ease ease, Action onMoved = {});

    // --- for an animal that was called -----------------------------------------------------------
    struct Fall {
        std::string animalKey;
        vec3 landing{0};
        /// Nothing for a camera that stays where it is.
        std::optional<vec3> cameraTarget;
        /// It hovers over the landing.
        Action onKapMoved;
        /// The animal can be seen.
        Action onAnimalRevealed;
        Action onKapDisappeared;
    };
    /// From before the camera into the house.
    void FallIntoDollhouse(DollhouseCameraController& camera, Fall fall);

    void Fields(engine::FieldVisitor& field) override;

private:
    /// Still too small to be seen.
    void Show(const std::string& animalKey, vec3 position);
    Routine PlayFall(Ref<DollhouseCameraController> camera, Fall fall);

    Ref<Collection::KapVisualsBase> kapVisuals;
    float startScale = 1;
    float endScale = 1;
    /// Degrees about x.
    float targetRotationX = 360;
    float targetHeightAboveFloor = 2;
    Asset<engine::AudioClip> dropSfx;
    Ref<engine::ParticleSystem> animalAppearParticles;
    Ref<SceneObject> maskTransform;
    Ref<engine::SortingGroup> sortingGroup;
    Ref<SceneObject> poofParticlesPrefab;
    Asset<engine::AudioClip> poofSfx;
};

}
