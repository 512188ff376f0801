#include "tessary/dollhouse/items/props/AnimatorItemWithParticles.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<AnimatorItemWithParticles> registered{"AnimatorItemWithParticles"};
}

void AnimatorItemWithParticles::Fields(engine::FieldVisitor& field) {
    ClickableBackgroundItemBase::Fields(field);
    field("animator", animator);
    field("particles", particles);
}

void AnimatorItemWithParticles::Init(bool isLocked) {
    ClickableBackgroundItemBase::Init(isLocked);
    animator->speed = isLocked ? 0 : 1;
}

void AnimatorItemWithParticles::OnItemClicked() {
    particles->Play();
}

void AnimatorItemWithParticles::CancelItemClick() {
    particles->StopEmitting();
}

}
