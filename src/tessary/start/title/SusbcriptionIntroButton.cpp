#include "tessary/start/title/SusbcriptionIntroButton.h"

#include "engine/ui/Image.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

using namespace Tessary::Shared;

namespace Tessary::Start {

namespace {
const engine::Registered<SusbcriptionIntroButton> registered{"SusbcriptionIntroButton"};
}

void SubscriptionIntroButtonBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("swapSpriteBasedOnSubscription", swapSpriteBasedOnSubscription);
    field("subscribedImageSprite", subscribedImageSprite);
}

void SubscriptionIntroButtonBase::OnEnable() {
    if (swapSpriteBasedOnSubscription) UpdateSprite();
}

void SusbcriptionIntroButton::Fields(engine::FieldVisitor& field) {
    SubscriptionIntroButtonBase::Fields(field);
    field("image", image);
    field("bannerButton", bannerButton);
}

void SusbcriptionIntroButton::OnEnable() {
    SubscriptionIntroButtonBase::OnEnable();
    Listen(bannerButton->OnClick, &SusbcriptionIntroButton::OnClick);
}

void SusbcriptionIntroButton::UpdateSprite() {
    image->SetSprite(subscribedImageSprite);
}

}
