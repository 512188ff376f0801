#include <algorithm>
#include <cassert>

#include "engine/drawing/Camera.h"
#include "engine/time/Time.h"
#include "tessary/shared/objects/Yielder.h"
#include "tessary/shared/ui/hints/HintHand.h"
#include "tessary/shared/ui/hints/HintHandDragLine.h"

using engine::Ease;
using engine::Tween;
using State = Tessary::Shared::UI::HintState;

namespace Tessary::Shared::UI {

namespace {
constexpr float RestBeforeDrag = 0.5f;
constexpr float DragTime = 0.5f;

enum class Size { Stays, Grows, Shrinks, Vanishes };
/// Of what belongs to a drag.
enum class Hides { Nothing, Item, ItemAndLine };
enum class Wait { None, Delay, Freeze };
}

/// What happens when a state begins, and what follows by itself.
struct HintHand::StateRow {
    HintState state;
    Size size = Size::Stays;
    bool idles = false;
    Hides hides = Hides::Nothing;
    Wait wait = Wait::None;
    /// None for a state that ends by its own time or not at all.
    std::optional<HintState> next = {};
};

// clang-format off
const HintHand::StateRow HintHand::StateTable[] = {
    {.state = State::Hidden, .size = Size::Vanishes, .hides = Hides::ItemAndLine},
    {.state = State::Appearing, .size = Size::Grows, .idles = true, .next = State::Action},
    {.state = State::AppearingWithAction, .size = Size::Grows},
    {.state = State::Idling, .idles = true},
    {.state = State::Action},
    {.state = State::Disappearing, .size = Size::Shrinks, .hides = Hides::ItemAndLine, .next = State::Hidden},
    {.state = State::DisappearingBeforeContinuingAction,
     .size = Size::Shrinks, .hides = Hides::Item, .next = State::AppearingWithAction},
    {.state = State::HideAndDelayBeforeContinuingAction,
     .size = Size::Shrinks, .hides = Hides::Item, .wait = Wait::Delay, .next = State::AppearingWithAction},
    {.state = State::IdleAndDelayBeforeContinuingAction,
     .idles = true, .wait = Wait::Delay, .next = State::AppearingWithAction},
    {.state = State::IdleAndDelayBeforeHiding, .idles = true, .wait = Wait::Freeze, .next = State::Disappearing},
    {.state = State::IdleAndDelayBeforeHidingAndContinuingAction,
     .idles = true, .wait = Wait::Freeze, .next = State::HideAndDelayBeforeContinuingAction},
    {.state = State::MovingToPosition},
};
// clang-format on

void HintHand::Appear(bool withAction, bool withPoof) {
    appearWithPoof = withPoof;
    // Nothing of the hint before may still hide or move the hand.
    StopAllRoutines();
    Tween::CancelAll(*tHandScalePivot);

    const bool isWhole = hintState != State::Hidden && tHandScalePivot->LocalScale().x >= 1;
    if (isWhole && prev.object) {
        tHandScalePivot->SetLocalScale(1);
        SetState(State::MovingToPosition);
    } else {
        SetState(State::Hidden);
        SetState(withAction ? State::AppearingWithAction : State::Appearing);
    }
}

void HintHand::Hide(bool instant) {
    if (hintState == State::Hidden) return;
    StopAllRoutines();
    SetState(instant ? State::Hidden : State::Disappearing);
}

void HintHand::SetState(HintState next) {
    const HintState before = std::exchange(hintState, next);
    const StateRow& row = StateTable[static_cast<int>(next)];
    assert(row.state == next);

    const float hideTime = row.size == Size::Vanishes ? 0 : HIDE_TIME;
    if (row.hides != Hides::Nothing) TryHideDragItem(hideTime);
    if (row.hides == Hides::ItemAndLine) TryHideDragLineHint(hideTime);

    const Action leave{this, [this, &row] { LeaveState(row); }};
    switch (row.size) {
        case Size::Grows:
            tHandScalePivot->SetActive(true);
            if (next == State::Appearing || before == State::Hidden) TryPlayAppearPoofParticles();
            Scale(1, SHOW_TIME, appearWithPoof ? Ease::OutBack : Ease::Linear, leave);
            break;
        case Size::Shrinks:
            Scale(0, HIDE_TIME, Ease::Linear, leave);
            break;
        case Size::Vanishes:
            Scale(0, 0, Ease::Linear, {});
            tHandScalePivot->SetActive(false);
            break;
        case Size::Stays:
            leave();
            break;
    }
    if (row.idles) PlayAnimation(HintAnim::Idle, true);

    if (next == State::AppearingWithAction) {
        SetState(State::Action);
    } else if (next == State::Action) {
        BeginHintAction(before);
    } else if (next == State::MovingToPosition) {
        hintTimer = SHOW_TIME;
        SetHintPosition(PrevPos());
    }
}

void HintHand::LeaveState(const StateRow& row) {
    if (!row.next) return;
    if (row.wait == Wait::None) return SetState(*row.next);
    const float seconds = row.wait == Wait::Delay ? pace.delayTime : pace.freezeTime;
    Run(Yielder::Delay(seconds, {this, [this, &row] { SetState(*row.next); }}));
}

void HintHand::BeginHintAction(HintState before) {
    if (hintType == HintType::Tap) {
        PlayAnimation(HintAnim::Tap, false);
        hintTimer = TapDuration();
        return;
    }
    const float showTime = before == State::AppearingWithAction ? SHOW_TIME : 0;
    TryShowDragLineHint(showTime);
    TryShowDragItem(showTime);
    PlayAnimation(HintAnim::Idle, true);
    wasDragged = false;
    hintTimer = DragDuration();
}

void HintHand::IncrementHintAction() {
    if (++tapCounter != pace.tapCount) {
        SetState(hintType == HintType::Tap ? State::Action : State::DisappearingBeforeContinuingAction);
        return;
    }
    tapCounter = 0;
    ContinueHintAction();
}

void HintHand::ContinueHintAction() {
    switch (pace.delayAction) {
        case HintDelayAction::Freeze:
            return SetState(State::Idling);
        case HintDelayAction::HideAndDelay:
            return SetState(State::HideAndDelayBeforeContinuingAction);
        case HintDelayAction::FreezeAndDelay:
            return SetState(State::IdleAndDelayBeforeContinuingAction);
        case HintDelayAction::FreezeAndHide:
            return SetState(State::IdleAndDelayBeforeHiding);
        case HintDelayAction::FreezeAndHideAndDelay:
            return SetState(State::IdleAndDelayBeforeHidingAndContinuingAction);
    }
}

// --- every frame -------------------------------------------------------------------------------------------

void HintHand::OnUpdate() {
    switch (hintState) {
        case State::Hidden:
            return;
        case State::AppearingWithAction:
        case State::Action:
            TryUpdateHintPositionIfCameraMoved();
            return Act();
        case State::MovingToPosition:
            return Glide();
        case State::DisappearingBeforeContinuingAction:
        case State::HideAndDelayBeforeContinuingAction:
            if (hintType == HintType::Drag) SetDragLinePositions(StartPos(), EndPos());
            break;
        default:
            break;
    }
    TryUpdateHintPositionIfCameraMoved();
}

void HintHand::Act() {
    if (hintTimer <= 0) return;
    hintTimer -= engine::Time::Delta();
    if (hintType == HintType::Drag) Drag(DragDuration() - hintTimer);
    if (hintTimer <= 0) IncrementHintAction();
}

void HintHand::Drag(float elapsed) {
    if (drag.hasBrushTarget && elapsed >= RestBeforeDrag + DragTime && AnimationName() != brushAnim)
        PlayAnimation(HintAnim::Brush, true);

    const float progress = (elapsed - RestBeforeDrag) / DragTime;
    if (progress >= 1 && !std::exchange(wasDragged, true)) drag.onDragged();

    const vec3 from = StartPos();
    const vec3 to = EndPos();
    SetHintPosition(engine::Mix(from, to, std::clamp(progress, 0.0f, 1.0f)));
    if (dragLineHint)
        SetDragLinePositions(
            from, engine::Mix(from, to, std::clamp(dragLineHint->VisibilityFraction(), 0.0f, 1.0f)));
    if (drag.item) drag.item->Object().SetPosition(tHintHand->Position());
}

void HintHand::Glide() {
    if (hintTimer <= 0) return;
    hintTimer -= engine::Time::Delta();
    SetHintPosition(engine::Mix(StartPos(), PrevPos(), std::clamp(hintTimer / SHOW_TIME, 0.0f, 1.0f)));
    if (hintTimer <= 0) SetState(State::Action);
}

void HintHand::TryUpdateHintPositionIfCameraMoved() {
    if (hintType != HintType::Tap || !start.camera || !start.object) return;
    const bool isSameView = engine::AreSame(start.camera->Object().Position(), prevStartCameraPos) &&
                            start.camera->size == prevStartCameraSize;
    if (isSameView) return;
    SetHintPosition(StartPos());
    RememberView();
}

void HintHand::RememberView() {
    if (!start.camera) return;
    prevStartCameraPos = start.camera->Object().Position();
    prevStartCameraSize = start.camera->size;
}

void HintHand::OnDimensionsChanged() {
    if (tHandScalePivot->IsActive() && hintType == HintType::Tap && start.object) SetHintPosition(StartPos());
}

}
