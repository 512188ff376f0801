#include "tessary/hexgame/effects/targeting/HamsterTargetingVfx.h"

#include "engine/animation/Animator.h"
#include "engine/sound/AudioClip.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/shared/animation/AnimationEventTrigger.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<HamsterTargetingVfx> registered{"HamsterTargetingVfx"};
}

void HamsterTargetingVfx::Fields(engine::FieldVisitor& field) {
    TargetingVfxBase::Fields(field);
    field("hamster", hamster);
    field("hamsterPosition", hamsterPosition);
    field("animator", animator);
    field("startAnimation", startAnimation);
    field("idleAnimation", idleAnimation);
    field("endAnimation", endAnimation);
    field("appearSfx", appearSfx);
    field("destroySfx", destroySfx);
    field("disappearSfx", disappearSfx);
    field("animationEventTrigger", animationEventTrigger);
    field("explodeEventName", explodeEventName);
}

void HamsterTargetingVfx::PlayEffect(TargetingMove move) {
    explode = {this, [this, move] {
                   PlaySfx(destroySfx);
                   move.TargetAllCells();
                   move.onAllCellsTargeted();
               }};
    hamster->SetActive(!isHamsterVisible);
    if (isHamsterVisible) {
        Explode();
        move.onEffectEnded();
        return;
    }
    isHamsterVisible = isHamsterHere = true;
    SetSortingOrder(SortingOrderHelper::GetUIOrder());
    hamster->SetPosition(hamsterPosition);
    Run(ShowHamster(std::move(move)));
}

Routine HamsterTargetingVfx::ShowHamster(TargetingMove move) {
    PlaySfx(appearSfx);
    animator->Play(startAnimation);
    co_await Seconds(animator->Length(startAnimation));
    animator->Play(idleAnimation);
    co_await Seconds(animator->Length(idleAnimation));

    PlaySfx(disappearSfx);
    Listen(animationEventTrigger->OnEventWithNameTriggered, &HamsterTargetingVfx::OnAnimationEvent);
    animator->Play(endAnimation);
    co_await Seconds(animator->Length(endAnimation));
    // An animation without its event still hits, if late.
    Explode();
    move.onEffectEnded();
}

void HamsterTargetingVfx::OnAnimationEvent(const std::string& eventName) {
    if (eventName == explodeEventName) Explode();
}

/// Also when the scene is left while it is here.
void HamsterTargetingVfx::OnDisable() {
    if (std::exchange(isHamsterHere, false)) isHamsterVisible = false;
}

}
