#include "tessary/dollhouse/items/room_pets/HoloMachineAnimatorController.h"

#include "engine/sound/AudioClip.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<HoloMachineAnimatorController> registered{"HoloMachineAnimatorController"};
}

void HoloMachineAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("turnOffAnim", turnOffAnim);
    field("turnOnAnim", turnOnAnim);
    field("buttonPushSfx", buttonPushSfx);
}

void HoloMachineAnimatorController::PlayTurnOffAnimation() {
    CrossFade(turnOffAnim);
}

void HoloMachineAnimatorController::PlayTurnOnAnimation() {
    PlaySfx(buttonPushSfx);
    CrossFade(turnOnAnim);
}

}
