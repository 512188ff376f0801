#include "tessary/avatar/selection/AvatarSelectionController.h"

#include "engine/objects/routines/Tween.h"
#include "engine/sound/AudioClip.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/avatar/AvatarData.h"
#include "tessary/avatar/selection/AvatarSelection.h"
#include "tessary/avatar/selection/SelectionBackground.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/progress/SessionData.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/shared/ui/panels/UIPanel.h"

using Tessary::Shared::AudioController;
using Tessary::Shared::Scene;
using Tessary::Shared::SceneTransitionManager;
using Tessary::Shared::SessionData;
using Tessary::Shared::SessionDataKeys;

namespace Tessary::Avatar {

namespace {

const engine::Registered<AvatarSelectionController> registered{"AvatarSelectionController"};

constexpr float UI_SHOW_TIME = 0.5f;
constexpr float UI_HIDE_TIME = 0.5f;
constexpr float UI_BUTTON_SHOW_DELAY = 1;

}

void AvatarSelectionController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("titlePanel", titlePanel);
    field("selectionBackground", selectionBackground);
    field("oneTimeSelection", oneTimeSelection);
    field("leftSideAvatarSelection", leftSideAvatarSelection);
    field("leftSideAvatarType", leftSideAvatarType);
    field("rightSideAvatarSelection", rightSideAvatarSelection);
    field("rightSideAvatarType", rightSideAvatarType);
    field("backgroundMusic", backgroundMusic);
    field("selectSfx", selectSfx);
}

void AvatarSelectionController::OnEnable() {
    for (const auto& side : {leftSideAvatarSelection, rightSideAvatarSelection})
        Listen(side->OnAvatarSelected, &AvatarSelectionController::OnAvatarSelected);
}

void AvatarSelectionController::OnStart() {
    AudioController::PlayBackgroundMusic(backgroundMusic, false);
    const auto& transition = SceneTransitionManager::Instance;
    const float delay =
        transition && transition->IsTransitioning() ? SceneTransitionManager::DEFAULT_TRANSITION_TIME : 0;
    titlePanel->Hide(0, 0);
    titlePanel->Show(UI_SHOW_TIME, delay + UI_BUTTON_SHOW_DELAY);
    leftSideAvatarSelection->Init(leftSideAvatarType, delay, UI_BUTTON_SHOW_DELAY, UI_SHOW_TIME);
    rightSideAvatarSelection->Init(rightSideAvatarType, delay, UI_BUTTON_SHOW_DELAY, UI_SHOW_TIME);
}

void AvatarSelectionController::OnAvatarSelected(AvatarType avatarType) {
    if (isDecided) return;
    isDecided = oneTimeSelection;
    AvatarData::SetAvatarType(avatarType);
    if (oneTimeSelection) {
        titlePanel->Hide(UI_HIDE_TIME, 0);
        leftSideAvatarSelection->HideButtons(UI_HIDE_TIME);
        rightSideAvatarSelection->HideButtons(UI_HIDE_TIME);
        Analytics::GameplayAnalytics::TrackAvatarSelection(engine::NameOf(avatarType));
        Analytics::OnboardingAnalytics::TrackAvatarSelection();
    }
    if (avatarType == leftSideAvatarType) {
        selectionBackground->SelectLeft();
        Select(*leftSideAvatarSelection, *rightSideAvatarSelection);
    } else {
        selectionBackground->SelectRight();
        Select(*rightSideAvatarSelection, *leftSideAvatarSelection);
    }
}

void AvatarSelectionController::Select(AvatarSelection& selected, AvatarSelection& other) {
    if (selected.TrySelect()) AudioController::PlayOnce(selectSfx);
    other.TryDeselect(oneTimeSelection, UI_HIDE_TIME);
    if (!oneTimeSelection) return;
    selected.DisableButtons();
    const vec3 place = selected.Object().Position();
    engine::Tween::Move(selected.Object(), {0, place.y, place.z}, selectionBackground->SelectionTime(),
                        {.easing = selectionBackground->SelectionEase(),
                         .onEnd = {this, &AvatarSelectionController::OnSelectionCompleted}});
}

void AvatarSelectionController::OnSelectionCompleted() {
    const Scene next = SessionData::GetEntry(SessionDataKeys::AVATAR_SELECTION_NEXT_SCENE, Scene::Dollhouse);
    SessionData::RemoveEntry(SessionDataKeys::AVATAR_SELECTION_NEXT_SCENE);
    SceneTransitionManager::Instance->LoadScene(next, false);
}

}
