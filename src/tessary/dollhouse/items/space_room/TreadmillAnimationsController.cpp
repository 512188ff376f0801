#include "tessary/dollhouse/items/space_room/TreadmillAnimationsController.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<TreadmillAnimationsController> registered{"TreadmillAnimationsController"};
}

void TreadmillAnimationsController::Fields(engine::FieldVisitor& field) {
    ItemSpineAnimationsController::Fields(field);
    field("idleAnim", idleAnim);
    field("runNormalAnim", runNormalAnim);
    field("runFastAnim", runFastAnim);
    field("clickAnim", clickAnim);
    field("runSfx", runSfx);
    field("runSfxFadeInTime", runSfxFadeInTime);
    field("runSfxFadeOutTime", runSfxFadeOutTime);
}

void TreadmillAnimationsController::PlayIdleAnimation() {
    Silence(runSound, runSfxFadeOutTime);
    PlayAnimation(idleAnim, true);
}

void TreadmillAnimationsController::PlayRunAnimation() {
    Keep(runSound, runSfx, true, runSfxFadeInTime);
    PlayAnimation(runNormalAnim, true);
}

void TreadmillAnimationsController::PlayRunFastAnimation() {
    Keep(runSound, runSfx, true, runSfxFadeInTime);
    PlayAnimation(runFastAnim, true);
}

void TreadmillAnimationsController::PlayClickAnimation(Action callback) {
    Silence(runSound, runSfxFadeOutTime);
    PlayAnimation(clickAnim, false, std::move(callback));
}

}
