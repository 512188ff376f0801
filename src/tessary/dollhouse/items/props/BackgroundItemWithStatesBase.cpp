#include "tessary/dollhouse/items/props/BackgroundItemWithStatesBase.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<GenericItemWithStates> registered{"GenericItemWithStates"};

void Exchange(const Ref<engine::ParticleSystem>& begins, const Ref<engine::ParticleSystem>& ends) {
    if (begins) begins->Play();
    if (ends) ends->StopAndClear();
}

}

void BackgroundItemWithStatesBase::Fields(engine::FieldVisitor& field) {
    ClickableBackgroundItemBase::Fields(field);
    field("resetClickSfx", resetClickSfx);
    field("alwaysSetToClick", alwaysSetToClick);
    field("autoClickStateExit", autoClickStateExit);
    field("clickStateExitTime", clickStateExitTime);
    field("clickParticles", clickParticles);
    field("unclickParticles", unclickParticles);
}

void BackgroundItemWithStatesBase::OnWake() {
    ClickableBackgroundItemBase::OnWake();
    SetDefaultState();
}

void BackgroundItemWithStatesBase::OnItemClicked() {
    if (isClicked && !alwaysSetToClick) {
        Exchange(unclickParticles, clickParticles);
        return Leave();
    }
    isClicked = true;
    clickStateExitTimer = clickStateExitTime;
    Exchange(clickParticles, unclickParticles);
    OnClicked(true);
    SetClickedState();
}

void BackgroundItemWithStatesBase::OnUpdate() {
    if (!autoClickStateExit || !isClicked) return;
    clickStateExitTimer -= engine::Time::Delta();
    if (clickStateExitTimer > 0) return;
    if (unclickParticles) unclickParticles->Play();
    if (clickParticles) clickParticles->StopEmitting();
    Leave();
}

void BackgroundItemWithStatesBase::Leave() {
    isClicked = false;
    OnClicked(false);
    SetNotClickedState();
}

void BackgroundItemWithStatesBase::PlayClickSfx() {
    if (isClicked || !resetClickSfx) return ClickableBackgroundItemBase::PlayClickSfx();
    StopClickSfx();
    PlaySfx(resetClickSfx, false);
}

}
