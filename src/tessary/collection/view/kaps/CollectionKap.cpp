#include "tessary/collection/view/kaps/CollectionKap.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/ClippingRect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/collection/kaps/NewKapEffect.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/maths/RectTransformExtensions.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

using engine::Ease;
using engine::Tween;
using Tessary::Shared::AudioController;
using namespace Tessary::Shared::RectTransformExtensions;

namespace Tessary::Collection {

namespace {

const engine::Registered<CollectionKap> registered{"CollectionKap"};

constexpr float CheckmarkTime = 0.25f;

void Play(const Ref<engine::ParticleSystem>& particles, const Asset<engine::AudioClip>& sound) {
    if (particles) particles->Play();
    if (sound) AudioController::PlayOnce(sound);
}

}

void CollectionKap::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("kapVisuals", kapVisuals);
    field("button", button);
    field("checkmark", checkmark);
    field("newEntryNotificationRenderer", newEntryNotificationRenderer);
    field("lockedEgg", lockedEgg);
    field("lockedFrame", lockedFrame);
    field("lockedInside", lockedInside);
    field("progressText", progressText);
    field("showProgressText", showProgressText);
    field("progressMaskRect", progressMaskRect);
    field("defaultProgressMaskTop", defaultProgressMaskTop);
    field("defaultProgressMaskBottom", defaultProgressMaskBottom);
    field("noProgressLockedEgg", noProgressLockedEgg);
    field("questionMark", questionMark);
    field("particlesParent", particlesParent);
    field("updateParticles", updateParticles);
    field("updateSfx", updateSfx);
    field("unlockParticles", unlockParticles);
    field("unlockSfx", unlockSfx);
    field("newKapEffect", newKapEffect);
}

void CollectionKap::OnWake() {
    initKapScale = kapVisuals->Object().LocalScale();
}

void CollectionKap::OnEnable() {
    Listen(button->OnClick, &CollectionKap::OnClicked);
}

void CollectionKap::OnClicked() {
    AudioController::PlayButtonClick();
    onKapSelected(*this);
}

// --- the animal and its lid --------------------------------------------------------------------------------

void CollectionKap::Init(Asset<AnimalData> animal, Selected onSelected) {
    animalData = std::move(animal);
    onKapSelected = std::move(onSelected);
    Object().name = "CollectionKap_" + animalData->FullKey();
    ShowAnimal();
    ShowLid();
    StopNewKapEffect();
}

void CollectionKap::UpdateProgress() {
    if (IsUnlocked()) ShowAnimal();
    ShowLid();
}

void CollectionKap::ShowAnimal() {
    const bool isEgg = !IsUnlocked() || UnhatchedAnimalsData::IsAnimalUnhatched(*animalData) ||
                       UnhatchedAnimalsData::IsAnimalUnclaimed(*animalData);
    kapVisuals->SetVisuals(*animalData, isEgg ? KapType::Egg : KapType::Adult, true);
    kapVisuals->EggImage()->Object().SetActive(true);
}

void CollectionKap::ShowLid() {
    const bool isLocked = !IsUnlocked();
    const bool hasLid = isLocked && !doNotShowLockedFrame;
    lockedInside->SetActive(hasLid);
    lockedFrame->SetActive(hasLid);
    progressText->Object().SetActive(hasLid && showProgressText);
    lockedEgg->SetSprite(kapVisuals->EggImage()->GetSprite());
    if (isLocked) return SetProgress(animalData->PiecesCollected, animalData->RequiredPieces);
    lockedEgg->Object().SetActive(false);
    noProgressLockedEgg->SetActive(false);
    questionMark->SetActive(false);
}

void CollectionKap::SetProgress(int current, int total) {
    const float share = total > 0 ? static_cast<float>(current) / static_cast<float>(total) : 0;
    const bool hasPieces = share > 0;
    if (showProgressText) progressText->SetText(std::to_string(current) + "/" + std::to_string(total));
    questionMark->SetActive(!showProgressText);
    noProgressLockedEgg->SetActive(!hasPieces);
    lockedEgg->Object().SetActive(hasPieces);
    kapVisuals->SetType(KapType::Egg);
    kapVisuals->EggImage()->Object().SetActive(hasPieces);

    // Without a piece the lid is shut, with all that hangs over the edges of its rectangle.
    progressMaskRect->Get<engine::ClippingRect>().SetEnabled(hasPieces && !doNotShowLockedFrame);
    SetTop(*progressMaskRect,
           defaultProgressMaskTop + share * progressMaskRect->Parent()->LocalRect().size.y);
    SetBottom(*progressMaskRect, defaultProgressMaskBottom);
}

// --- coming and going --------------------------------------------------------------------------------------

void CollectionKap::Appear(float time, float delay, Action callback) {
    isShown = false;
    SceneObject& visuals = kapVisuals->Object();
    visuals.SetLocalScale(0);
    scaling = Tween::Scale(visuals, initKapScale, time,
                           {.delay = delay, .easing = Ease::OutBack, .onEnd = {this, [this, callback] {
                                                                                   isShown = true;
                                                                                   callback();
                                                                               }}});
}

void CollectionKap::Hide(float time) {
    isShown = false;
    scaling = Tween::Scale(kapVisuals->Object(), vec3(0), time);
}

void CollectionKap::Select(bool select) {
    button->SetInteractable(!select);
    if (select) {
        EnableCheckMark(true);
        checkmark->SetLocalScale(0);
        checkmarkScaling = Tween::Scale(*checkmark, vec3(1), CheckmarkTime, {.easing = Ease::OutBack});
    } else {
        checkmarkScaling = Tween::Scale(*checkmark, vec3(0), CheckmarkTime,
                                        {.onEnd = {this, &CollectionKap::EnableCheckMark, false}});
    }
}

void CollectionKap::EnableCheckMark(bool enable) {
    checkmark->SetActive(enable);
}

bool CollectionKap::IsVisibleInside(const SceneObject& rect) const {
    return Overlaps(Object(), rect);
}

bool CollectionKap::IsVisible(const engine::Camera& camera) const {
    return IsVisibleFrom(Object(), camera);
}

void CollectionKap::SetVisibility(bool visible) {
    kapVisuals->Object().SetActive(visible);
    if (particlesParent) particlesParent->SetActive(visible);
}

// --- effects -----------------------------------------------------------------------------------------------

void CollectionKap::Bounce(float size) {
    SceneObject& visuals = kapVisuals->Object();
    visuals.SetLocalScale(initKapScale * size);
    scaling = Tween::Scale(visuals, initKapScale, 0.35f, {.easing = Ease::OutBounce});
    isShown = true;
}

void CollectionKap::PlayUpdateParticles() {
    Play(updateParticles, updateSfx);
}

void CollectionKap::PlayUnlockParticles() {
    Play(unlockParticles, unlockSfx);
}

void CollectionKap::PlayNewKapEffect() {
    newKapEffect->SetActive(true);
    newKapEffect->PlayShineAnimationOnce(0, {this, &CollectionKap::StopNewKapEffect});
}

void CollectionKap::StopNewKapEffect() {
    newKapEffect->SetActive(false);
}

void CollectionKap::PlayHappyAnimation() {
    kapVisuals->PlayHappyAnimation();
}

void CollectionKap::ShowNewEntryNotification(bool show) {
    newEntryNotificationRenderer->SetEnabled(show);
}

bool CollectionKap::IsNewEntryNotificationShown() const {
    return newEntryNotificationRenderer->IsEnabled();
}

Shared::UI::AnimatableButton& CollectionKap::Button() const {
    return *button;
}

}
