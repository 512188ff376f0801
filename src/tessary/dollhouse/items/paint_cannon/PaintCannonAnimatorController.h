#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace Tessary::Dollhouse {

enum class CannonDirection { Left, Right, Top, Bottom };

class PaintCannonAnimatorController : public ItemAnimatorController, public engine::ContentCheck {
public:
    void PlayIdleAnimation() override;
    void PlayPedalStartAnimation();
    void PlayPedalEndAnimation();
    /// Up, at once.
    void ResetPedalAnimation();

    /// Calls back, with the direction, in the moment in which the ball leaves the barrel.
    void PlayShootAnimation(CannonDirection dir, engine::Callback<CannonDirection> shootCallback);
    bool IsShooting() const;
    /// No ball comes any more.
    void CancelShootAnimation();
    /// The clips say that the ball leaves the barrel.
    void OnCannonAnimationShoot(CannonDirection direction);

    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

private:
    std::string pedalStartAnimation;
    std::string pedalEndAnimation;
    std::string leftShotAnimation;
    std::string rightShotAnimation;
    std::string topShotAnimation;
    std::string bottomShotAnimation;
    SfxList pedalSqueezeSFX;
    SfxList pedalPopSFX;
    Sfx shootSfx;

    engine::Callback<CannonDirection> onShoot;
};

}
