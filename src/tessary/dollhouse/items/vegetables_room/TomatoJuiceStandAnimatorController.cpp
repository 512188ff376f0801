#include "tessary/dollhouse/items/vegetables_room/TomatoJuiceStandAnimatorController.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<TomatoJuiceStandAnimatorController> registered{"TomatoJuiceStandAnimatorController"};
}

void TomatoJuiceStandAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnim", idleAnim);
    field("pourAnim", pourAnim);
    field("glass", glass);
    field("glassShadow", glassShadow);
    field("pourSfx", pourSfx);
}

void TomatoJuiceStandAnimatorController::PlayIdleAnimation() {
    Silence(pourSound);
    PlayAnimation(idleAnim);
}

void TomatoJuiceStandAnimatorController::PlayPourAnimation(Action callback) {
    Keep(pourSound, pourSfx, false);
    PlayAnimation(pourAnim, std::move(callback));
}

void TomatoJuiceStandAnimatorController::EnableGlass(bool isEnabled) {
    glass->SetActive(isEnabled);
    glassShadow->SetActive(isEnabled);
}

}
