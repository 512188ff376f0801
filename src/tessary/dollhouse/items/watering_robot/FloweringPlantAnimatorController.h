#pragma once
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

/// A plant that is without a flower most of the time.
class FloweringPlantAnimatorController : public ItemAnimatorController {
public:
    /// Called once, when the flower that it has now is gone.
    Action OnFloweringEnded;

    /// From the first leaf of the flower to its last.
    bool IsFlowering() const { return isFlowering; }
    void PlayNoFlowerAnimation();
    /// The flower opens, stays for so many seconds and withers.
    void PlayFlowerStartAnimation(float floweringTime);

    void Fields(engine::FieldVisitor& field) override;

private:
    void PlayFlowerAnimation(float floweringTime);
    void PlayFlowerEndAnimation();
    void EndFlowering();

    int flowerLayer = 1;
    std::string noFlowerAnim;
    std::string flowerStartAnim;
    std::string flowerAnim;
    std::string flowerEndAnim;
    Sfx flowerStartSfx;
    Sfx flowerEndSfx;

    bool isFlowering = false;
};

}
