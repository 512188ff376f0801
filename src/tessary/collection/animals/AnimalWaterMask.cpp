#include "tessary/collection/animals/AnimalWaterMask.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<AnimalWaterMask> registered{"AnimalWaterMask"};
}

void WaterEffectData::Fields(engine::FieldVisitor& field) {
    field("animalType", animalType);
    field("heightOffset", heightOffset);
    field("scale", scale);
}

void AnimalWaterMask::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("waterEffectData", waterEffectData);
    field("waterSprite", waterSprite);
    field("rippleParticles", rippleParticles);
}

void AnimalWaterMask::Attach(engine::SkeletonRenderer& skeleton, AnimalSpeciesType species) {
    constexpr float BEFORE_THE_ANIMAL = 0.001f;
    targetSkeleton = skeleton;
    Object().SetParent(skeleton.Object().Parent(), engine::Keep::LocalValues);

    const auto found = std::ranges::find(waterEffectData, species, &WaterEffectData::AnimalType);
    const bool isKnown = found != waterEffectData.end();
    Object().SetLocalPosition({0, isKnown ? found->HeightOffset() : 0, -BEFORE_THE_ANIMAL});
    Object().SetLocalScale(vec3(isKnown ? found->Scale() : vec2(0), 1));

    skeleton.mask = engine::MaskTest::VisibleOutside;
    skeleton.order = ANIMAL_SORTING_ORDER;
    waterSprite->Object().SetActive(true);
    rippleParticles->Play();
}

void AnimalWaterMask::Detach(SceneObject* parent) {
    ReleaseSkeleton();
    waterSprite->Object().SetActive(false);
    rippleParticles->StopEmitting();
    Object().SetParent(parent);
}

void AnimalWaterMask::OnDestroy() {
    ReleaseSkeleton();
}

void AnimalWaterMask::ReleaseSkeleton() {
    if (!targetSkeleton) return;
    targetSkeleton->mask = engine::MaskTest::None;
    targetSkeleton->order = 0;
    targetSkeleton = nullptr;
}

}
