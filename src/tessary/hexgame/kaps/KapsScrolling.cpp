// How the ring of animals moves through the tray.
#include <algorithm>

#include "engine/time/Time.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/KapsController.h"
#include "tessary/hexgame/kaps/KapsScrollWindow.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ClickableButton.h"

using engine::Ease;

namespace Tessary::HexGame {

void KapsController::UpdateKapScroll() {
    const bool canScroll = isInteractable && !draggedKap && !availableAnimalData.empty();
    upButton->SetInteractable(canScroll);
    downButton->SetInteractable(canScroll);
    scrollWindow->SetEnabled(canScroll);
    if (canScroll || !arrowFinger.IsHolding()) return;
    arrowFinger.LetGo();
    OnScrollEnd();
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
    leavingEnd = offset > 0 ? End::Top : End::Bottom;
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
    if (spawnedKaps.size() <= kapsPositions.size() || KapAt(leavingEnd).ScaleFraction() > 0) return;
    SendToQueue(leavingEnd, 0);
    hasRemovedKapDuringScroll = true;
}

bool KapsController::TryBringKapIn() {
    const End end = EnteringEnd();
    const float y = KapAt(end).Object().Position().y;
    const bool isGapOpen = end == End::Bottom ? y > BottomY() : y < TopY();
    if (!isGapOpen || availableAnimalData.empty()) return false;

    const float newY = end == End::Bottom ? y - SlotSpacing() : y + SlotSpacing();
    SceneObject& entrance = SpawnPos(end);
    SpawnNewKap(end, entrance, 0).SetScrollOffset(newY - entrance.Position().y);
    return true;
}

void KapsController::OnScrollEnd() {
    while (spawnedKaps.size() > kapsPositions.size()) {
        const bool hasLeft = KapAt(leavingEnd).ScaleFraction() < removeExtraKapSizeTreshold;
        SendToQueue(hasLeft ? leavingEnd : EnteringEnd(), scrollTime);
        if (hasLeft) hasRemovedKapDuringScroll = true;
    }
    for (std::size_t i = 0; i < spawnedKaps.size(); ++i) {
        spawnedKaps[i]->Show(scrollTime, Ease::InSine);
        spawnedKaps[i]->ScrollTo(*kapsPositions[i], scrollTime);
    }
    UpdateKapScroll();
}

// --- by the arrows -------------------------------------------------------------------------------------

void KapsController::OnStartScrolling(End towards) {
    hasRemovedKapDuringScroll = false;
    scrollOffset = 0;
    scrollSpeed = minScrollSpeed;
    leavingEnd = towards;
    arrowFinger.Seen();
    (towards == End::Top ? downButton : upButton)->SetInteractable(false);
}

void KapsController::OnContinueScrolling() {
    if (!arrowFinger.IsHolding()) return;
    arrowFinger.Seen();
    constexpr float FRAMES_PER_SECOND = 60;
    const float seconds = engine::Time::Delta();
    const float frames = seconds * FRAMES_PER_SECOND;
    scrollSpeed = std::clamp(scrollSpeed + seconds * scrollSpeedIncrementSpeed, 0.0f, maxScrollSpeed);
    const float step = (leavingEnd == End::Top ? scrollSpeed : -scrollSpeed) * frames;
    scrollOffset = std::clamp(scrollOffset + step, -maxScrollOffset, maxScrollOffset);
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
    const float way = leavingEnd == End::Top
                          ? TopY() - spawnedKaps[1]->Object().Position().y
                          : spawnedKaps[spawnedKaps.size() - 2]->Object().Position().y - BottomY();
    Slide(scrollTime * std::clamp(way / SlotSpacing(), 0.0f, 1.0f));
}

void KapsController::Slide(float time) {
    SendToQueue(leavingEnd, time);
    SpawnNewKap(EnteringEnd(), SpawnPos(EnteringEnd()), time);
    MoveKapsToSlots(time);
}

}
