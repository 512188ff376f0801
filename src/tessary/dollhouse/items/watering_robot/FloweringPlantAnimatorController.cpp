#include "tessary/dollhouse/items/watering_robot/FloweringPlantAnimatorController.h"

#include "engine/sound/AudioClip.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<FloweringPlantAnimatorController> registered{"FloweringPlantAnimatorController"};
}

void FloweringPlantAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("flowerLayer", flowerLayer);
    field("noFlowerAnim", noFlowerAnim);
    field("flowerStartAnim", flowerStartAnim);
    field("flowerAnim", flowerAnim);
    field("flowerEndAnim", flowerEndAnim);
    field("flowerStartSfx", flowerStartSfx);
    field("flowerEndSfx", flowerEndSfx);
}

void FloweringPlantAnimatorController::PlayNoFlowerAnimation() {
    isFlowering = false;
    PlayAnimation(noFlowerAnim, flowerLayer);
}

void FloweringPlantAnimatorController::PlayFlowerStartAnimation(float floweringTime) {
    isFlowering = true;
    PlaySfx(flowerStartSfx);
    PlayAnimation(flowerStartAnim,
                  {this, &FloweringPlantAnimatorController::PlayFlowerAnimation, floweringTime}, flowerLayer);
}

void FloweringPlantAnimatorController::PlayFlowerAnimation(float floweringTime) {
    PlayAnimation(flowerAnim, {this, &FloweringPlantAnimatorController::PlayFlowerEndAnimation}, flowerLayer,
                  floweringTime);
}

void FloweringPlantAnimatorController::PlayFlowerEndAnimation() {
    PlaySfx(flowerEndSfx);
    PlayAnimation(flowerEndAnim, {this, &FloweringPlantAnimatorController::EndFlowering}, flowerLayer);
}

void FloweringPlantAnimatorController::EndFlowering() {
    PlayNoFlowerAnimation();
    std::exchange(OnFloweringEnded, {})();
}

}
