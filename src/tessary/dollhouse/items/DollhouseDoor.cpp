#include "tessary/dollhouse/items/DollhouseDoor.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/rules/AnimalState.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Mix;
using engine::Tween;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseDoor> registered{"DollhouseDoor"};

constexpr float LEAF_TIME = 0.25f;

}

void DollhouseDoor::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("animalTargetLocalPos", animalTargetLocalPos);
    field("animalEnterTime", animalEnterTime);
    field("animalTargetScaleMultiplier", animalTargetScaleMultiplier);
    field("doorRenderer", doorRenderer);
    field("openTowardsRight", openTowardsRight);
    field("doorWidthFraction", doorWidthFraction);
    field("openSfx", openSfx);
    field("closeSfx", closeSfx);
    field("sfxVolume", sfxVolume);
}

void DollhouseDoor::OnWake() {
    DollhouseItemBase::OnWake();
    initDoorScale = doorRenderer->Object().LocalScale();
    initDoorLocalPos = doorRenderer->Object().LocalPosition();
    const engine::Bounds leaf = doorRenderer->WorldBounds();
    const float width = leaf.Size().x * doorWidthFraction;
    openDoorLocalPos = initDoorLocalPos + vec3(openTowardsRight ? width : -width, 0, 0);
}

engine::TweenId DollhouseDoor::MoveLeaf(bool open) {
    const Asset<engine::AudioClip>& sfx = open ? openSfx : closeSfx;
    if (std::exchange(isOpen, open) != open) Shared::AudioController::PlaySoundAt(sfx, Object(), sfxVolume);
    // An open leaf is seen from behind.
    const vec3 openScale = initDoorScale * vec3(-1, 1, 1);
    SceneObject& leaf = doorRenderer->Object();
    const engine::TweenOptions options{.easing = engine::Ease::InSine};
    leafMoving = Tween::MoveLocal(leaf, open ? openDoorLocalPos : initDoorLocalPos, LEAF_TIME, options);
    return leafTurning = Tween::Scale(leaf, open ? openScale : initDoorScale, LEAF_TIME, options);
}

Routine DollhouseDoor::Interact(Ref<DollhouseAnimal> animal) {
    wasEntering = animal->OldState() != AnimalState::InsideDoor;
    const vec3 inside = Object().ToWorld(animalTargetLocalPos);
    if (wasEntering) {
        MoveLeaf(true);
        co_await Walk(animal, inside, animalTargetScaleMultiplier);
        // The leaf closes before the animal.
        HideBehindLeaf(*animal, true);
        co_await MoveLeaf(false);
        HideBehindLeaf(*animal, false);
    } else {
        const float size = animal->ScaleMultiplier;
        animal->Object().SetPosition(inside);
        animal->ScaleMultiplier = animalTargetScaleMultiplier;
        HideBehindLeaf(*animal, true);
        co_await MoveLeaf(true);
        HideBehindLeaf(*animal, false);
        co_await Walk(animal, GetAnimalJumpPosition(animal.Get()), size);
        co_await MoveLeaf(false);
    }
}

Routine DollhouseDoor::Walk(Ref<DollhouseAnimal> animal, vec3 end, float endScale) {
    const vec3 start = animal->Position();
    const float startScale = animal->ScaleMultiplier;
    animal->PlayWalkAnimation(end);
    for (float time = 0; time < animalEnterTime; time += engine::Time::Delta()) {
        const float share = time / animalEnterTime;
        animal->Object().SetPosition(Mix(start, end, share));
        animal->ScaleMultiplier = Mix(startScale, endScale, share);
        co_await engine::NextFrame;
    }
    animal->Object().SetPosition(end);
    animal->ScaleMultiplier = endScale;
    animal->AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::Idle, true);
}

void DollhouseDoor::HideBehindLeaf(DollhouseAnimal& animal, bool hide) {
    animal.EnableSortingGroup(!hide);
    animal.SetParent(hide ? Object() : *Object().Parent());
}

void DollhouseDoor::Rest(DollhouseAnimal& animal) {
    MoveLeaf(false);
    animal.EnableSortingGroup(true);
}

}
