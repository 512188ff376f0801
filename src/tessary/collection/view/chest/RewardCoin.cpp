#include "tessary/collection/view/chest/RewardCoin.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "tessary/shared/objects/Yielder.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<RewardCoin> registered{"RewardCoin"};
}

void RewardCoin::Fields(engine::FieldVisitor& field) {
    RewardBase::Fields(field);
    field("coinImage", coinImage);
    field("trailParticles", trailParticles);
}

void RewardCoin::OnStartFlight() {
    trailParticles->Play();
}

void RewardCoin::OnStopFlight() {
    trailParticles->StopEmitting();
}

void RewardCoin::Reset() {
    RewardBase::Reset();
    coinImage->SetEnabled(true);
}

void RewardCoin::Disable() {
    coinImage->SetEnabled(false);
    Run(Shared::Yielder::WaitUntil([this] { return !trailParticles->IsPlaying(); },
                                   {this, [this] { RewardBase::Disable(); }}));
}

}
