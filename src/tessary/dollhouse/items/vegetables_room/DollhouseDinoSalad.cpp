#include "tessary/dollhouse/items/vegetables_room/DollhouseDinoSalad.h"

#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/vegetables_room/DinoSaladAnimatorController.h"

using Tessary::Shared::AnimalAnim;
using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseDinoSalad> registered{"DollhouseDinoSalad"};
}

void DollhouseDinoSalad::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("animController", animController);
    field("delayUntilDino", delayUntilDino);
    field("delayUntilAnimalReaction", delayUntilAnimalReaction);
}

void DollhouseDinoSalad::Init(bool isLocked) {
    DollhouseItemBase::Init(isLocked);
    animController->PlayIdleLoopAnimations();
}

Routine DollhouseDinoSalad::Interact(Ref<DollhouseAnimal> animal) {
    isDinoOut = false;
    animController->PlayIdleAnimation();
    animal->AnimController().PlayAnimation(AnimalAnim::Right, true);
    animal->AnimController().PlayAnimation(AnimalAnimBundle::Idle, true);
    co_await Seconds(delayUntilDino);

    engine::Answer<> dinoHasGone;
    isDinoOut = true;
    animController->PlayDinoAnimation({this, [this, goOn = Action(dinoHasGone)] {
                                           isDinoOut = false;
                                           animController->PlayIdleLoopAnimations();
                                           goOn();
                                       }});
    co_await Seconds(delayUntilAnimalReaction);

    co_await animal->AnimController().PlayAnimation(AnimalAnim::ScaredRight, false);
    animal->AnimController().PlayAnimation(AnimalAnim::Idle_01, true);
    animal->AnimController().PlayAnimation(AnimalAnim::Emotion_Surprise, true);
    co_await dinoHasGone;
}

void DollhouseDinoSalad::Rest(DollhouseAnimal& animal) {
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Emotion);
    // Once it is out, it finishes its roar, whoever listens.
    if (!isDinoOut) animController->PlayIdleLoopAnimations();
}

}
