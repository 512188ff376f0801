// How a lesson draws the child's eye: tiles that pulse, arrows, and a hand that shows what to do.
#include "engine/drawing/Camera.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/touch/HintArrowsHelper.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/hexgame/ui/HexGameUIController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/hints/HintHand.h"

using engine::Tween;
using Tessary::Shared::UI::ButtonBase;
using Tessary::Shared::UI::HintDelayAction;
using Tessary::Shared::UI::HintPace;
using Tessary::Shared::UI::HintPosSettings;

namespace Tessary::HexGame {

namespace {

constexpr int HINT_TAPS = 2;
/// From the hand's arrival until the tiles pulse that will be hit.
constexpr float HIGHLIGHT_DELAY = 0.25f;

}

// --- what pulses -------------------------------------------------------------------------------------------

void TutorialController::EnableObjectsHighlight(const TileList& tiles, bool isEnabled) {
    for (const auto& tile : tiles) {
        if (!tile) continue;
        tile->EnableHighlight(isEnabled);
        tile->SetHighlightAlpha(0);
    }
}

void TutorialController::Highlight(const TileList& tiles, float delay) {
    highlightTweenId.Cancel();
    const auto pulse = [tiles](float alpha) {
        for (const auto& tile : tiles)
            if (tile) tile->SetHighlightAlpha(alpha);
    };
    pulse(0);
    highlightTweenId =
        Tween::Value<float>(this, 0, 1, HIGHLIGHT_TIME, {this, pulse},
                            {.delay = delay, .repeat = HIGHLIGHT_LOOP_COUNT, .backAndForth = true});
}

Routine TutorialController::HighlightSequence(TileList tiles) {
    EnableObjectsHighlight(tiles, true);
    Highlight(tiles, 0);
    co_await engine::Seconds(HIGHLIGHT_TIME * 2 * HIGHLIGHT_LOOP_COUNT);
    EnableObjectsHighlight(tiles, false);
}

// --- a drag ------------------------------------------------------------------------------------------------

Routine TutorialController::ShowDragHint(DragHint hint) {
    isDragDone = false;
    const auto arrows = HintArrowsHelper::ShowArrowHints(
        *arrowHintPrefab, hint.arrowsOver,
        {.offset = arrowHintOffset, .moveOffset = arrowMoveOffset, .moveTime = arrowMoveTime});
    const Ref marker = SceneObject::Create("DragHintObj", &Object());
    marker->SetPosition(tilesController->GetCellWorldPosition(hint.handTarget->Cell()));
    EnableObjectsHighlight(hint.targets, true);
    // Of the two hands, the one that is not cut by the edge of the screen.
    hintHand->SetHandRotation(0);
    hintHand->SetHandFlip(hint.start->Position().x > uiController->UICamera().Object().Position().x);
    while (!isDragDone) {
        hintHand->InitDragHint({hint.start, uiController->UICamera()}, {marker, sceneCamera}, {},
                               {{this, &TutorialController::Highlight, hint.targets, HIGHLIGHT_DELAY}});
        hintHand->Appear(true, false);
        co_await engine::Until([this, hint] { return isDragDone || hint.isHeld(); });
        hintHand->Hide(true);
        highlightTweenId.Cancel();
        co_await engine::Until([this, hint] { return isDragDone || !hint.isHeld(); });
    }
    EnableObjectsHighlight(hint.targets, false);
    HintArrowsHelper::HideArrowHints(arrows);
    marker->Destroy();
}

// --- a tap -------------------------------------------------------------------------------------------------

void TutorialController::ShowHintHand(ButtonBase& button, float delay, bool onceShown) {
    if (hintedButton) HideHintHand(false);
    hintedButton = button;
    button.OnClick.Add(this, &TutorialController::OnHintedButtonClicked);
    pointing = Run(PointAt(button, delay, onceShown));
}

Routine TutorialController::PointAt(Ref<ButtonBase> button, float delay, bool onceShown) {
    co_await engine::Seconds(delay);
    if (onceShown) co_await engine::Until([button] { return !button || button->IsObjectShown(); });
    if (button)
        ShowHintHand(button->GetHintPosSettings(), false, {HINT_TAPS, HintDelayAction::FreezeAndDelay});
}

void TutorialController::ShowHintHand(const HintPosSettings& place, bool withPoof, const HintPace& pace) {
    hintHand->InitTapHint(place, uiController->UICamera(), pace);
    hintHand->Appear(true, withPoof);
}

void TutorialController::HideHintHand(bool instant) {
    if (hintedButton) hintedButton->OnClick.Remove(this, &TutorialController::OnHintedButtonClicked);
    hintedButton = nullptr;
    Stop(pointing);
    hintHand->Hide(instant);
}

}
