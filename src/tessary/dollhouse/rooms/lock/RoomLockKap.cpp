#include "tessary/dollhouse/rooms/lock/RoomLockKap.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/kaps/KapVisualsBase.h"

using engine::Tween;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<RoomLockKap> registered{"RoomLockKap"};
}

void RoomLockKap::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("shownScaleMultiplier", shownScaleMultiplier);
    field("kapVisuals", kapVisuals);
    field("questionMark", questionMark);
    field("lockedFrame", lockedFrame);
    field("poofParticlesPrefab", poofParticlesPrefab);
    field("longerPoofParticlesPrefab", longerPoofParticlesPrefab);
}

void RoomLockKap::OnWake() {
    Object().SetLocalScale(vec3(shownScaleMultiplier));
}

void RoomLockKap::Show(float time) {
    scaleTweenId =
        Tween::Scale(Object(), vec3(shownScaleMultiplier), time, {.easing = engine::Ease::OutBack});
}

void RoomLockKap::Hide(float time) {
    scaleTweenId = Tween::Scale(Object(), vec3(0), time);
}

void RoomLockKap::SetAsLocked() {
    kapVisuals->Object().SetActive(false);
    questionMark->Object().SetActive(true);
    lockedFrame->Object().SetActive(true);
}

void RoomLockKap::SetAsUnlocked(const std::string& animalKey) {
    questionMark->Object().SetActive(false);
    lockedFrame->Object().SetActive(false);
    kapVisuals->Object().SetActive(true);
    if (const auto animal = Collection::AnimalManager::Instance->GetAnimal(animalKey))
        kapVisuals->SetVisuals(*animal, Collection::KapType::Adult, true);
}

void RoomLockKap::PlayPoofParticles(bool quick) const {
    const auto& prefab = quick ? poofParticlesPrefab : longerPoofParticlesPrefab;
    SceneObject& poof = engine::Instantiate(*prefab);
    poof.SetPosition(Object().Position());
    poof.SetActive(true);
}

}
