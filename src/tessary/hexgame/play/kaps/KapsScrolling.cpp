// How the ring of animals moves through the tray.
#include <algorithm>

#include "engine/time/Time.h"
#include "tessary/frame/audio/AudioController.h"
#include "tessary/frame/ui/buttons/ClickableButton.h"
#include "tessary/hexgame/play/kaps/Kap.h"
#include "tessary/hexgame/play/kaps/KapsController.h"
#include "tessary/hexgame/play/kaps/KapsScrollWindow.h"

using engine::Ease;

namespace Tessary::HexGame {

void KapsController::EnableKapScroll(bool isEnabled) {
    upButton->SetInteractable(isEnabled);
    downButton->SetInteractable(isEnabled);
    scrollWindow->SetEnabled(isEnabled);
    if (isEnabled || !arrowFinger.IsHolding()) return;
    arrowFinger.LetGo();
    OnScrollEnd();
}

void KapsController::UpdateKapScroll() {
    EnableKapScroll(isInteractable && !draggedKap && !availableAnimalData.empty() && !ActiveTutorial());
}

void KapsController::ShowArrows(float time, float delay) {
    upButton->Show(time, delay);
    downButton->Show(time, delay);
}

void KapsController::HideArrows(float time) {
    upButton->Hide(time, 0);
    downButton->Hide(time, 0);
}

// --- by a finger on the strip --------------------------------------------------------------------------

void KapsController::OnScrollStart() {
    upButton->SetInteractable(false);
    downButton->SetInteractable(false);
    hasRemovedKapDuringScroll = false;
}

void KapsController::OnScroll(float offset) {
    if (offset == 0 || spawnedKaps.empty()) return;
    isScrollingUp = offset > 0;
    for (const auto& kap : spawnedKaps) kap->AddScrollOffset(offset);
    do {
        ScaleKapsAtEnds();
        TryDropKapThatLeft();
    } while (TryBringKapIn());
}

void KapsController::ScaleKapsAtEnds() {
    const float top = TopY();
    const float bottom = BottomY();
    for (const auto& kap : spawnedKaps) {
        const float y = kap->Object().Position().y;
        if (y > top) {
            kap->ScaleDown((y - top) / (topSpawnPos->Position().y - top), scaleCurve);
        } else if (y < bottom) {
            kap->ScaleDown((bottom - y) / (bottom - bottomSpawnPos->Position().y), scaleCurve);
        } else {
            kap->ResetScale();
        }
    }
}

void KapsController::TryDropKapThatLeft() {
    const Kap& leaving = isScrollingUp ? *spawnedKaps.front() : *spawnedKaps.back();
    if (spawnedKaps.size() <= kapsPositions.size() || leaving.ScaleFraction() > 0) return;
    SendToQueue(isScrollingUp ? End::Top : End::Bottom, 0);
    hasRemovedKapDuringScroll = true;
}

bool KapsController::TryBringKapIn() {
    const Kap& neighbour = isScrollingUp ? *spawnedKaps.back() : *spawnedKaps.front();
    const float y = neighbour.Object().Position().y;
    const bool isGapOpen = isScrollingUp ? y > BottomY() : y < TopY();
    if (!isGapOpen || availableAnimalData.empty()) return false;

    const End from = isScrollingUp ? End::Bottom : End::Top;
    const float newY = isScrollingUp ? y - SlotSpacing() : y + SlotSpacing();
    SceneObject& entrance = SpawnPos(from);
    InsertKap(from, isScrollingUp ? spawnedKaps.size() : 0, entrance, 0)
        .SetScrollOffset(newY - entrance.Position().y);
    return true;
}

void KapsController::OnScrollEnd() {
    while (spawnedKaps.size() > kapsPositions.size()) {
        const bool goesTop = isScrollingUp
                                 ? spawnedKaps.front()->ScaleFraction() < removeExtraKapSizeTreshold
                                 : spawnedKaps.back()->ScaleFraction() >= removeExtraKapSizeTreshold;
        SendToQueue(goesTop ? End::Top : End::Bottom, scrollTime);
        if (goesTop == isScrollingUp) hasRemovedKapDuringScroll = true;
    }
    for (std::size_t i = 0; i < spawnedKaps.size(); ++i) {
        spawnedKaps[i]->Show(scrollTime, Ease::InSine);
        spawnedKaps[i]->ScrollTo(*kapsPositions[i], scrollTime);
    }
    UpdateKapScroll();
}

// --- by the arrows -------------------------------------------------------------------------------------

void KapsController::OnStartScrolling(float direction) {
    hasRemovedKapDuringScroll = false;
    scrollOffset = 0;
    scrollSpeed = minScrollSpeed;
    isScrollingUp = direction > 0;
    arrowFinger.Seen();
    (isScrollingUp ? downButton : upButton)->SetInteractable(false);
}

void KapsController::OnContinueScrolling(float direction) {
    if (!arrowFinger.IsHolding()) return;
    arrowFinger.Seen();
    constexpr float FRAMES_PER_SECOND = 60;
    const float seconds = engine::Time::Delta();
    const float frames = seconds * FRAMES_PER_SECOND;
    scrollSpeed = std::clamp(scrollSpeed + seconds * scrollSpeedIncrementSpeed, 0.0f, maxScrollSpeed);
    scrollOffset =
        std::clamp(scrollOffset + scrollSpeed * direction * frames, -maxScrollOffset, maxScrollOffset);
    OnScroll(scrollOffset * frames);
}

void KapsController::OnUpdate() {
    if (arrowFinger.IsLost()) OnScrollButtonClicked();
}

void KapsController::OnScrollButtonClicked() {
    if (!arrowFinger.IsHolding()) return;
    arrowFinger.LetGo();
    Shared::AudioController::PlayButtonClick();
    OnScrollEnd();
    if (hasRemovedKapDuringScroll || availableAnimalData.empty()) return;

    // A part of the way lies behind them.
    const float way = isScrollingUp ? TopY() - spawnedKaps[1]->Object().Position().y
                                    : spawnedKaps[spawnedKaps.size() - 2]->Object().Position().y - BottomY();
    Slide(scrollTime * std::clamp(way / SlotSpacing(), 0.0f, 1.0f));
}

void KapsController::Slide(float time) {
    SendToQueue(isScrollingUp ? End::Top : End::Bottom, time);
    const std::size_t free = isScrollingUp ? spawnedKaps.size() : 0;
    for (std::size_t i = 0; i < spawnedKaps.size(); ++i)
        spawnedKaps[i]->ScrollTo(*kapsPositions[isScrollingUp ? i : i + 1], time);
    SpawnNewKap(isScrollingUp ? End::Bottom : End::Top, free, time);
}

}
