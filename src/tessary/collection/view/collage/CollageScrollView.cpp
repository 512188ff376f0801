#include "tessary/collection/view/collage/CollageScrollView.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/view/collage/CollageEntry.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"
#include "tessary/shared/ui/screen/AspectChangeListener.h"

using engine::Tween;
using Tessary::Shared::AudioController;
using Tessary::Shared::CollageUnlockAnimalData;

namespace Tessary::Collection {

namespace {

const engine::Registered<CollageScrollView> registered{"CollageScrollView"};

constexpr float UNLOCK_SEQUENCE_DELAY = 0.5f;
constexpr float UNLOCK_SEQUENCE_INDIVIDUAL_DELAY = 0.4f;
constexpr float BUTTONS_SHOW_TIME = 0.5f;
constexpr float FADE_ALPHA = 0.5f;
/// Alpha a second.
constexpr float FADE_SPEED = 1;

}

void CollageScrollView::Fields(engine::FieldVisitor& field) {
    CollectionViewScrollViewBase::Fields(field);
    field("collageEntries", collageEntries);
    field("collageEntryParent", collageEntryParent);
    field("maxContentScale", maxContentScale);
    field("collageFadeMask", collageFadeMask);
    field("closeButton", closeButton);
    field("unlockParticle", unlockParticle);
    field("unlockSound", unlockSound);
    field("zoomScaleMultiplier", zoomScaleMultiplier);
    field("zoomMinSpeed", zoomMinSpeed);
    field("zoomMaxSpeed", zoomMaxSpeed);
    field("zoomIncrementSpeed", zoomIncrementSpeed);
    field("zoomInButton", zoomInButton);
    field("zoomOutButton", zoomOutButton);
}

void CollageScrollView::OnEnable() {
    Listen(Shared::UI::AspectChangeListener::OnAspectChanged, &CollageScrollView::AdjustCollageSizeToScreen);
    Listen(zoomInButton->OnStartedClick, &CollageScrollView::OnZoomStart, zoomOutButton);
    Listen(zoomInButton->OnContinuedClick, &CollageScrollView::IncrementZoom, 1);
    Listen(zoomInButton->OnClick, &CollageScrollView::OnZoomEnd, zoomOutButton);
    Listen(zoomOutButton->OnStartedClick, &CollageScrollView::OnZoomStart, zoomInButton);
    Listen(zoomOutButton->OnContinuedClick, &CollageScrollView::IncrementZoom, -1);
    Listen(zoomOutButton->OnClick, &CollageScrollView::OnZoomEnd, zoomInButton);
    // One of them was held when the tab was closed.
    zoomInButton->SetInteractable(true);
    zoomOutButton->SetInteractable(true);
}

// --- opening -----------------------------------------------------------------------------------------------

bool CollageScrollView::CanShowNotification() const {
    return CollageUnlockAnimalData::HasAnyCollageUnlocks();
}

void CollageScrollView::InitScrollView() {
    // A reveal may have been interrupted.
    PutPiecesBack();
    collageUnlocksReady = CollageUnlockAnimalData::ReadSaveData();
    if (!std::exchange(isInitialized, true))
        for (const auto& piece : collageEntries) collageEntryDict[piece->AnimalKey()] = piece;

    zoomFraction = 0;
    AdjustCollageSizeToScreen();
    LiftWaitingPieces();
    RefreshAllEntries();

    const bool hasUnlocks = !collageUnlocksReady.empty();
    if (hasUnlocks) {
        HideButtons(0);
    } else {
        ShowButtons(0);
    }
    EnableScrollRectInteraction(!hasUnlocks);
    SetFadeAlpha(hasUnlocks ? FADE_ALPHA : 0);
}

void CollageScrollView::Show(bool resetScroll) {
    Stop(revealing);
    CollectionViewScrollViewBase::Show(resetScroll);
    revealing = collageUnlocksReady.empty() ? RoutineHandle() : Run(UnlockSequence());
}

void CollageScrollView::Hide() {
    CollectionViewScrollViewBase::Hide();
    PutPiecesBack();
}

void CollageScrollView::HideButtons(float time) {
    closeButton->Hide(time, 0);
    zoomInButton->Hide(time, 0);
    zoomOutButton->Hide(time, 0);
}

void CollageScrollView::ShowButtons(float time) {
    closeButton->Show(time, 0);
    zoomInButton->Show(time, 0);
    zoomOutButton->Show(time, 0);
}

CollageEntry* CollageScrollView::FindPiece(std::string_view animalKey) const {
    const auto found = collageEntryDict.find(animalKey);
    return found == collageEntryDict.end() ? nullptr : found->second.Get();
}

void CollageScrollView::RefreshAllEntries() {
    for (const Asset<AnimalData>& animal : AnimalManager::Instance->GetAllAnimalsData()) {
        const std::string key = animal->FullKey();
        const bool isWaiting = std::find(collageUnlocksReady.begin(), collageUnlocksReady.end(), key) !=
                               collageUnlocksReady.end();
        if (CollageEntry* piece = FindPiece(key)) {
            piece->SetUnlocked(AnimalManager::Instance->IsAnimalUnlocked(key) && !isWaiting);
        } else if (!animal->IsIAP) {
            engine::Log::Error("Collage entry not found for animal key: " + key);
        }
    }
}

// --- the reveal --------------------------------------------------------------------------------------------

void CollageScrollView::LiftWaitingPieces() {
    for (const std::string& key : collageUnlocksReady)
        if (CollageEntry* piece = FindPiece(key)) liftedPieces[piece->Object().SiblingIndex()] = *piece;
    for (const auto& [index, piece] : liftedPieces) piece->Lift(Object());
}

void CollageScrollView::PutPiecesBack() {
    // In this order, each finds the pieces before it in their places.
    for (const auto& [index, piece] : std::exchange(liftedPieces, {})) {
        piece->PutBack();
        piece->Object().SetSiblingIndex(index);
    }
}

Routine CollageScrollView::UnlockSequence() {
    co_await Seconds(UNLOCK_SEQUENCE_DELAY);
    for (std::size_t i = 0; i < collageUnlocksReady.size(); ++i) {
        CollageEntry* piece = FindPiece(collageUnlocksReady[i]);
        if (!piece) continue;
        Reveal(*piece);
        co_await Seconds(UNLOCK_SEQUENCE_INDIVIDUAL_DELAY);
    }
    co_await engine::Until([this] { return unlockParticlePool.Used().empty(); });

    ShowButtons(BUTTONS_SHOW_TIME);
    co_await Tween::Fade(*collageFadeMask, 0, FADE_ALPHA / FADE_SPEED);
    PutPiecesBack();
    collageUnlocksReady.clear();
    CollageUnlockAnimalData::ClearSaveData();
    EnableScrollRectInteraction(true);
}

void CollageScrollView::Reveal(CollageEntry& piece) {
    piece.SetUnlocked(true);
    piece.PlayRevealAnimation();
    engine::ParticleSystem& burst = unlockParticlePool.Take(*unlockParticle, &Object());
    burst.Object().SetPosition(piece.Object().Position());
    burst.Play();
    AudioController::PlayOnce(unlockSound);
}

void CollageScrollView::SetFadeAlpha(float alpha) {
    collageFadeMask->SetColor(collageFadeMask->GetColor().WithAlpha(alpha));
}

// --- zoom --------------------------------------------------------------------------------------------------

void CollageScrollView::AdjustCollageSizeToScreen() {
    const float canvasWidth = Object().FindInAncestors<engine::Canvas>()->Root().Object().LocalRect().size.x;
    const float contentWidth = collageEntryParent->LocalRect().size.x;
    targetContentScale = std::min(maxContentScale * canvasWidth / contentWidth, maxContentScale);
    collageEntryParent->SetLocalScale(GetScaleBasedOnZoomFraction());
}

float CollageScrollView::GetScaleBasedOnZoomFraction() const {
    return targetContentScale * (1 + (zoomScaleMultiplier - 1) * zoomFraction);
}

void CollageScrollView::OnZoomStart(Ref<Shared::UI::PointerDownButton> otherButton) {
    zoomSpeed = zoomMinSpeed;
    otherButton->SetInteractable(false);
}

void CollageScrollView::OnZoomEnd(Ref<Shared::UI::PointerDownButton> otherButton) {
    AudioController::PlayButtonClick();
    otherButton->SetInteractable(true);
}

void CollageScrollView::IncrementZoom(int direction) {
    zoomSpeed =
        std::clamp(zoomSpeed + zoomIncrementSpeed * engine::Time::Delta(), zoomMinSpeed, zoomMaxSpeed);
    zoomFraction = std::clamp(zoomFraction + zoomSpeed * static_cast<float>(direction), 0.0f, 1.0f);

    // The middle of the screen stays where it is in the picture.
    const float before = collageEntryParent->LocalScale().x;
    const float scale = GetScaleBasedOnZoomFraction();
    collageEntryParent->SetLocalScale(scale);
    collageEntryParent->SetAnchoredPosition(collageEntryParent->Placement().anchoredPosition *
                                            (scale / before));
}

}
