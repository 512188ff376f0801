#include "tessary/collection/view/collage/CollageEntry.h"

#include "engine/animation/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/AnimalSkeletonData.h"

using engine::Tween;

namespace Tessary::Collection {

namespace {

const engine::Registered<CollageEntry> registered{"CollageEntry"};

constexpr std::string_view REVEAL_ANIMATION = "Happy_01";
constexpr float POP_TIME = 0.45f;
constexpr float POP_START_SCALE = 0.5f;

}

void CollageEntry::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animalKey", animalKey);
    field("animation", animation);
    field("renderer", renderer);
    field("lockedRenderer", lockedRenderer);
    field("animal", animal);
}

void CollageEntry::OnWake() {
    TryInitialize();
}

void CollageEntry::TryInitialize() {
    if (std::exchange(isInitialized, true)) return;
    originalYPos = Object().LocalPosition().y;
    movementDelay = std::abs(originalYPos * UNLOCKED_MOVEMENT_DELAY_MULT);

    animal->rig = AnimalManager::Instance->GetSkeletonData(animalKey)->SkeletonDataAsset();
    animal->initialSkin = AnimalManager::Instance->GetAnimalSkinName(animalKey);
    animal->initialAnimation = animation;
    animal->Initialize(true);
    // The sticker has a shadow of its own.
    animal->Bones().SetAttachment("shadow", "");
}

void CollageEntry::SetUnlocked(bool unlock) {
    TryInitialize();
    isUnlocked = unlock;
    renderer->Object().SetActive(unlock);
    lockedRenderer->Object().SetActive(!unlock);
}

void CollageEntry::PlayRevealAnimation() {
    SceneObject& look = renderer->Object();
    look.SetLocalScale(POP_START_SCALE);
    popping = Tween::Scale(look, vec3(1), POP_TIME, {.easing = engine::Ease::OutBack});
    animal->Animations().Play(REVEAL_ANIMATION);
    animal->Animations().Queue(animation, 0, true);
}

void CollageEntry::Lift(SceneObject& above) {
    TryInitialize();
    if (home) return;
    home = Object().Parent();
    homePosition = Object().LocalPosition();
    homeScale = Object().LocalScale();
    Object().SetParent(&above);
}

void CollageEntry::PutBack() {
    if (!home) return;
    Object().SetParent(home.Get());
    Object().SetLocalPosition(homePosition);
    Object().SetLocalScale(homeScale);
    home = nullptr;
}

void CollageEntry::OnUpdate() {
    if (!isUnlocked || home) return;
    const float seconds = engine::Time::Delta();
    if (movementDelay > 0) {
        movementDelay -= seconds;
        return;
    }
    vec3 position = Object().LocalPosition();
    const bool hasArrived =
        isMovingUp ? position.y >= originalYPos + UNLOCKED_Y_MOVEMENT_RANGE : position.y <= originalYPos;
    if (hasArrived) {
        isMovingUp = !isMovingUp;
        return;
    }
    position.y += (isMovingUp ? 1 : -1) * UNLOCK_Y_MOVEMENT_SPEED * seconds;
    Object().SetLocalPosition(position);
}

}
