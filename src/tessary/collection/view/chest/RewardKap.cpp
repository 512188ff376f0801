#include "tessary/collection/view/chest/RewardKap.h"

#include <algorithm>

#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<RewardKap> registered{"RewardKap"};
}

void RewardKap::Fields(engine::FieldVisitor& field) {
    RewardBase::Fields(field);
    field("renderer", renderer);
    field("backSprite", backSprite);
    field("frontSide", frontSide);
    field("frontSideScale", frontSideScale);
    field("leapSfx", leapSfx);
}

void RewardKap::Initialize(const std::string& animalKey) {
    const AnimalManager& animals = *AnimalManager::Instance;
    rewardKey = animalKey;
    backSprite = animals.GetKapBackSprite(animalKey);
    renderer->SetSprite(backSprite);
    frontSide->SetVisuals(*animals.GetAnimal(animalKey), KapType::Egg, false);
    SwapToBackSprite();
    Object().SetLocalScale(0);
}

void RewardKap::OnStartFlight() {
    Shared::AudioController::PlayOnce(leapSfx);
}

void RewardKap::SetScale(float scale, float t) {
    Object().SetLocalScale(scale * std::clamp(t, 0.0f, 1.0f));
}

void RewardKap::ShowFront(bool isFront) {
    renderer->SetEnabled(!isFront);
    frontSide->Object().SetActive(isFront);
    frontSide->Object().SetLocalScale(frontSideScale);
}

}
