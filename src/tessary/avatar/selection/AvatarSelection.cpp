#include "tessary/avatar/selection/AvatarSelection.h"

#include "engine/drawing/ParticleSystem.h"
#include "tessary/avatar/AvatarController.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Tessary::Shared::Direction;

namespace Tessary::Avatar {

namespace {
const engine::Registered<AvatarSelection> registered{"AvatarSelection"};
}

void AvatarSelection::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("selectionButton", selectionButton);
    field("avatarController", avatarController);
    field("helloAnim", helloAnim);
    field("idleAnim", idleAnim);
    field("happyAnim", happyAnim);
    field("sadAnim", sadAnim);
    field("selectedParticles", selectedParticles);
    field("clickableArea", clickableArea);
}

void AvatarSelection::OnEnable() {
    Listen(selectionButton->OnClick, &AvatarSelection::OnClicked);
    Listen(clickableArea->OnClick, &AvatarSelection::OnClicked);
}

void AvatarSelection::OnClicked() {
    Shared::AudioController::PlayButtonClick();
    OnAvatarSelected(avatarController->AvatarType());
}

void AvatarSelection::Init(AvatarType avatarType, float delayBeforeHello, float delayBeforeButtonShow,
                           float buttonShowTime) {
    avatarController->SetAvatarType(avatarType);
    avatarController->Init();
    HideButtons(0);
    PlayIdleAnimation();
    Run(SayHello(delayBeforeHello, delayBeforeButtonShow, buttonShowTime));
}

Routine AvatarSelection::SayHello(float delay, float delayBeforeButtonShow, float buttonShowTime) {
    co_await Seconds(delay);
    avatarController->AnimController().PlayAnimation(helloAnim, Direction::Neutral, false,
                                                     {this, &AvatarSelection::PlayIdleAnimation});
    co_await Seconds(delayBeforeButtonShow);
    selectionButton->Show(buttonShowTime, 0);
    clickableArea->Show(buttonShowTime, 0);
}

void AvatarSelection::PlayIdleAnimation() {
    if (choice == Choice::None)
        avatarController->AnimController().PlayAnimation(idleAnim, Direction::Neutral, true);
}

// --- the choice --------------------------------------------------------------------------------------------

bool AvatarSelection::TrySelect() {
    if (std::exchange(choice, Choice::Selected) == Choice::Selected) return false;
    auto& animations = avatarController->AnimController();
    animations.PlayAnimation(happyAnim, Direction::Neutral, false,
                             {this, [this] {
                                  if (choice == Choice::Selected)
                                      avatarController->AnimController().PlayAnimation(
                                          happyAnim, Direction::Neutral, true, {}, false);
                              }});
    selectedParticles->Play();
    return true;
}

void AvatarSelection::TryDeselect(bool hide, float hideTime) {
    if (std::exchange(choice, Choice::Deselected) == Choice::Deselected) return;
    avatarController->AnimController().PlayAnimation(sadAnim, Direction::Neutral, true, {}, false);
    if (hide)
        Shared::AnimationsHelper::Scale(Object(), scaleTweenId, vec3(0), hideTime,
                                        {.onEnd = {this, [this] { Object().SetActive(false); }}});
}

void AvatarSelection::HideButtons(float time) {
    selectionButton->Hide(time, 0);
    clickableArea->Hide(time, 0);
}

void AvatarSelection::DisableButtons() {
    selectionButton->SetInteractable(false);
    clickableArea->SetInteractable(false);
}

}
