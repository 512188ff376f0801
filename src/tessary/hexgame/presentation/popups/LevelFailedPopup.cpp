#include "tessary/hexgame/presentation/popups/LevelFailedPopup.h"

#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<LevelFailedPopup> registered{"LevelFailedPopup"};
}

void LevelFailedPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("homeButton", homeButton);
    field("restartButton", restartButton);
}

void LevelFailedPopup::OnEnable() {
    PopupBase::OnEnable();
    homeButton->OnClick.Add(this, &LevelFailedPopup::OnHomeButtonClick);
    restartButton->OnClick.Add(this, &LevelFailedPopup::OnRestartButtonClick);
}

void LevelFailedPopup::OnDisable() {
    PopupBase::OnDisable();
    if (homeButton) homeButton->OnClick.Remove(this, &LevelFailedPopup::OnHomeButtonClick);
    if (restartButton) restartButton->OnClick.Remove(this, &LevelFailedPopup::OnRestartButtonClick);
}

void LevelFailedPopup::Init(Action newOnGoHome, Action newOnRestartLevel) {
    onGoHome = std::move(newOnGoHome);
    onRestartLevel = std::move(newOnRestartLevel);
}

void LevelFailedPopup::OnHomeButtonClick() {
    Shared::AudioController::PlayButtonClick();
    onGoHome();
}

void LevelFailedPopup::OnRestartButtonClick() {
    Shared::AudioController::PlayButtonClick();
    onRestartLevel();
}

}
