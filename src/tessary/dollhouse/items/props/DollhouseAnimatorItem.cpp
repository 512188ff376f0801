#include "tessary/dollhouse/items/props/DollhouseAnimatorItem.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseAnimatorItem> registered{"DollhouseAnimatorItem"};
}

void DollhouseAnimatorItem::Init(bool isLocked) {
    Object().Get<engine::Animator>().speed = isLocked ? 0 : 1;
    for (auto* particles : Object().FindAllInChildren<engine::ParticleSystem>()) {
        if (isLocked) {
            particles->StopAndClear();
        } else if (!particles->IsPlaying()) {
            particles->Play();
        }
    }
}

}
