#pragma once
#include <map>

#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"

namespace engine {
class AudioClip;
class Spline;
class SplineAnimator;
}
namespace Tessary::Shared {
class AudioObject;
}

namespace Tessary::Dollhouse {

/// One animal on its way down.
struct DollhouseSlideInteractionData {
    RoutineHandle slidingCoroutine;
    /// Carries the animal.
    Ref<engine::SplineAnimator> splineAnimate;
    Ref<Shared::AudioObject> slideAudioObject;
};

/// Several animals can slide at once, so it is always free. It also catches those who fall onto it.
class DollhouseSlide : public DollhouseItemBase {
public:
    void StartInteraction(DollhouseAnimal& animal, Action onCompleted) override;
    void CancelInteraction(DollhouseAnimal& animal) override;
    bool IsSliding(const DollhouseAnimal& animal) const;

    /// The place on the chute that is nearest to the animal.
    vec3 GetAnimalJumpPosition(const AnimalModel* animal) const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnContactBegan(const engine::Contact& contact) override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;

private:
    Routine Slide(Ref<DollhouseAnimal> animal, Action onCompleted);
    /// To the side to which it moves, and more the faster it is.
    void Lean(DollhouseAnimal& animal, float movement) const;
    void EndSliding(DollhouseAnimal& animal);

    Ref<engine::Spline> splineContainer;
    /// Copied for each animal.
    Ref<engine::SplineAnimator> splineAnimate;
    /// Degrees for each unit a second.
    float slideRotationMultiplier = 0;
    Shared::AnimalAnim animalSitAnimation = Shared::AnimalAnim::IdleSit_01;
    Shared::AnimalAnim leftAnimation = Shared::AnimalAnim::LeftSit;
    Shared::AnimalAnim rightAnimation = Shared::AnimalAnim::RightSit;
    Asset<engine::AudioClip> slideLoopSfx;
    Asset<engine::AudioClip> landSfx;
    float sfxVolume = 1;

    vec3 placeAtRest{0};
    /// By the keys of the animals.
    std::map<std::string, DollhouseSlideInteractionData> slideInteractionData;
};

}
