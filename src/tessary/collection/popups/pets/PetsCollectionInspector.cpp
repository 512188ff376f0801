#include "tessary/collection/popups/pets/PetsCollectionInspector.h"

#include "engine/animation/SkeletonGraphic.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::Collection {

namespace {
const engine::Registered<PetsCollectionInspector> registered{"PetsCollectionInspector"};
}

void PetsCollectionInspector::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("startLocalXPosition", startLocalXPosition);
    field("targetLocalXPosition", targetLocalXPosition);
    field("canvasGroup", canvasGroup);
    field("newEntryNotificationRenderer", newEntryNotificationRenderer);
    field("animalSkeleton", animalSkeleton);
    field("summonButton", summonButton);
    field("animalDisplayButton", animalDisplayButton);
    progress.Fields(field);
}

void PetsCollectionInspector::OnWake() {
    if (!isActive) Object().SetActive(false);
}

void PetsCollectionInspector::Show(const AnimalData& animal) {
    const bool wasActive = std::exchange(isActive, true);
    Display(animal);
    if (!wasActive) AnimateIn();
}

void PetsCollectionInspector::Display(const AnimalData& animal) {
    progress.Show(animal);
    animalDisplayButton->SetInteractable(animal.IsUnlocked);
    summonButton->Object().SetActive(animal.IsUnlocked);
    if (animal.IsUnlocked) {
        OnUnlockedAnimalDisplayed(*animalSkeleton, animal);
        animalSkeleton->rig =
            AnimalManager::Instance->GetSpeciesSkeletonData(animal.Species)->SkeletonDataAsset();
        animalSkeleton->initialSkin = AnimalManager::GetAnimalSkinName(animal);
        animalSkeleton->Initialize(true);
    }
    animalSkeleton->Object().SetActive(animal.IsUnlocked);
}

void PetsCollectionInspector::AnimateIn() {
    const vec3 place = Object().LocalPosition();
    Object().SetLocalPosition({startLocalXPosition, place.y, place.z});
    canvasGroup->blocksTouches = true;
    canvasGroup->alpha = 0;
    Object().SetActive(true);
    MoveTo(targetLocalXPosition, {.easing = Ease::OutQuint});
    fading = Tween::Fade(*canvasGroup, 1, ALPHA_REVEAL_DURATION_SECONDS, {.easing = Ease::OutExpo});
}

void PetsCollectionInspector::TryHide() {
    if (!std::exchange(isActive, false)) return;
    animalSkeleton->Object().SetActive(false);
    canvasGroup->blocksTouches = false;
    canvasGroup->alpha = 1;
    MoveTo(startLocalXPosition, {.onEnd = {this, [this] { Object().SetActive(false); }}});
    fading = Tween::Fade(*canvasGroup, 0, ALPHA_HIDE_DURATION_SECONDS);
}

void PetsCollectionInspector::MoveTo(float x, engine::TweenOptions options) {
    const vec3 place = Object().LocalPosition();
    moving = Tween::MoveLocal(Object(), {x, place.y, place.z}, MOVE_DURATION_SECONDS, std::move(options));
}

void PetsCollectionInspector::ShowNewEntryNotification(bool show) {
    newEntryNotificationRenderer->Object().SetActive(show);
}

}
