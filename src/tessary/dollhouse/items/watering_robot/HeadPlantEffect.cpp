#include "tessary/dollhouse/items/watering_robot/HeadPlantEffect.h"

#include "tessary/dollhouse/items/watering_robot/HeadPlantAnimatorController.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<HeadPlantEffect> registered{"HeadPlantEffect"};
}

void HeadPlantEffect::Fields(engine::FieldVisitor& field) {
    TemporaryAnimalEffect::Fields(field);
    field("animController", animController);
}

void HeadPlantEffect::PlayEffectAnimation(Action onEffectApplied) {
    animController->PlayStartAnimation(std::move(onEffectApplied));
}

void HeadPlantEffect::StopEffectAnimation(Action onEffectStopped) {
    animController->PlayEndAnimation(std::move(onEffectStopped));
}

}
