#include "tessary/dollhouse/items/pool/DollhousePool.h"

#include <algorithm>

#include "engine/physics/Collider2D.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/pool/DollhousePoolSeat.h"
#include "tessary/effects/VfxBase.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Random;
using Tessary::Collection::AnimalWaterMask;
using Tessary::Shared::AudioController;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhousePool> registered{"DollhousePool"};
}

void PoolSplashAnim::Fields(engine::FieldVisitor& field) {
    field("anim", anim);
    field("splashTimes", splashTimes);
}

void DollhousePool::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("poolCollider", poolCollider);
    field("seats", seats);
    field("waterSplashVfxPrefab", waterSplashVfxPrefab);
    field("waterSplashOffset", waterSplashOffset);
    field("waterMaskPrefab", waterMaskPrefab);
    field("delayBeforeAddingWaterMask", delayBeforeAddingWaterMask);
    field("interactionTimeMinMax", interactionTimeMinMax);
    field("paddleSfxList", paddleSfxList);
    field("leaveSfx", leaveSfx);
    field("idleAnimations", idleAnimations);
    field("danceAnimations", danceAnimations);
    field("splashAnimations", splashAnimations);
}

void DollhousePool::FindFaults(std::vector<std::string>& faults) {
    if (seats.empty()) faults.push_back("bathers find no way out of a pool without seats");
    if (idleAnimations.empty() || danceAnimations.empty() || splashAnimations.empty())
        faults.push_back("bathers need something to do of each kind");
    for (const PoolSplashAnim& splash : splashAnimations)
        if (!std::ranges::is_sorted(splash.splashTimes))
            faults.push_back("splashes must come in their order");
}

bool DollhousePool::IsInPool(const AnimalModel& animal) const {
    return poolCollider->Contains(animal.Position());
}

VisitedItem* DollhousePool::TryGetAvailablePoolSeat(const DollhouseAnimal& animal) const {
    DollhousePoolSeat* nearest = nullptr;
    float least = 0;
    for (const auto& seat : seats) {
        if (!seat->Holds(animal.Position()) || !seat->CanReserve(&animal)) continue;
        const float distance = glm::distance(seat->GetAnimalJumpPosition(&animal), animal.Position());
        if (nearest && distance >= least) continue;
        nearest = seat.Get();
        least = distance;
    }
    return nearest;
}

vec3 DollhousePool::GetJumpOutPosition(const DollhouseAnimal& animal) const {
    const auto nearest = std::ranges::min_element(seats, {}, [&](const auto& seat) {
        return glm::distance(vec2(seat->Object().Position()), vec2(animal.Position()));
    });
    return (*nearest)->TryGetAnimalJumpOutPosition().value_or((*nearest)->Object().Position());
}

// --- the water -----------------------------------------------------------------------------------

void DollhousePool::PlayWaterSplash(DollhouseAnimal& animal) {
    VfxBase& splash = splashes.Take(*waterSplashVfxPrefab, &Object());
    splash.Object().SetPosition(animal.Position() + waterSplashOffset);
    splash.SetSortingOrder(animal.GetSortingOrder() + 1);
    splash.PlayVfx({&splash, [&splash] { splash.Object().SetActive(false); }});
}

void DollhousePool::AddWaterMask(DollhouseAnimal& animal) {
    if (!HasWaterMask(animal))
        masks.Take(*waterMaskPrefab, &Object()).Attach(animal.SkeletonAnimation(), animal.Data().Species);
}

void DollhousePool::RemoveWaterMask(DollhouseAnimal& animal) {
    auto* mask = animal.FindEffect<AnimalWaterMask>();
    if (!mask) return;
    mask->Detach(&Object());
    mask->Object().SetActive(false);
}

bool DollhousePool::HasWaterMask(const DollhouseAnimal& animal) const {
    return animal.FindEffect<AnimalWaterMask>();
}

void DollhousePool::Paddle(DollhouseAnimal& animal) const {
    if (!paddleSfxList.empty()) AudioController::PlaySoundAt(Random::Pick(paddleSfxList), animal.Object());
}

void DollhousePool::ExitPool(DollhouseAnimal& animal) {
    PlayWaterSplash(animal);
    AudioController::PlaySoundAt(leaveSfx, animal.Object());
    const Ref<DollhouseAnimal> leaving(animal);
    engine::After(this, delayBeforeAddingWaterMask, [this, leaving] {
        // One that has turned round keeps its water.
        if (leaving && leaving->CurrentState() != AnimalState::InsidePool) RemoveWaterMask(*leaving);
    });
}

// --- what is done in it --------------------------------------------------------------------------

Shared::AnimalAnim DollhousePool::GetRandomIdleAnimation() const {
    return Random::Pick(idleAnimations);
}

Shared::AnimalAnim DollhousePool::GetRandomDanceAnimation() const {
    return Random::Pick(danceAnimations);
}

const PoolSplashAnim& DollhousePool::GetRandomSplashAnimation() const {
    return Random::Pick(splashAnimations);
}

float DollhousePool::GetRandomInteractionTime() const {
    return Random::Float(interactionTimeMinMax);
}

}
