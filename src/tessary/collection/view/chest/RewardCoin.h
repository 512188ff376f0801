#pragma once
#include "tessary/collection/view/chest/RewardBase.h"

namespace engine {
class Image;
class ParticleSystem;
}

namespace Tessary::Collection {

/// A coin with a trail, which fades after the coin has gone.
class RewardCoin : public RewardBase {
public:
    bool CanBeFlipped() const override { return false; }
    void Disable() override;
    void Reset() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStartFlight() override;
    void OnStopFlight() override;
    void SwapToFrontSprite() override {}
    void SwapToBackSprite() override {}

private:
    Ref<engine::Image> coinImage;
    Ref<engine::ParticleSystem> trailParticles;
};

}
