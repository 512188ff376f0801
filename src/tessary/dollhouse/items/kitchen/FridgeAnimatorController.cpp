#include "tessary/dollhouse/items/kitchen/FridgeAnimatorController.h"

#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<FridgeAnimatorController> registered{"FridgeAnimatorController"};
}

void FridgeAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnim", idleAnim);
    field("openAnim", openAnim);
    field("openIdleAnim", openIdleAnim);
    field("closeAnim", closeAnim);
    field("openSfx", openSfx);
    field("closeSfx", closeSfx);
    field("freezeSfx", freezeSfx);
}

void FridgeAnimatorController::PlayOpenAnimation(Action callback) {
    door = Door::BeingOpened;
    PlaySfx(openSfx);
    PlayAnimation(openAnim, {this, [this, callback] {
                                 door = Door::Open;
                                 PlayAnimation(openIdleAnim);
                                 callback();
                             }});
}

void FridgeAnimatorController::PlayCloseAnimation(Action callback) {
    door = Door::BeingClosed;
    PlaySfx(closeSfx);
    PlayAnimation(closeAnim, {this, [this, callback] {
                                  PlayIdleAnimation();
                                  callback();
                              }});
}

void FridgeAnimatorController::PlayIdleAnimation() {
    door = Door::Closed;
    PlayAnimation(idleAnim);
}

void FridgeAnimatorController::PlayFreezeSfx() {
    Keep(freezeSound, freezeSfx, false);
}

void FridgeAnimatorController::StopFreezeSfx() {
    Silence(freezeSound);
}

}
