#include "tessary/hexgame/popups/LevelFailedPopup.h"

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
    Listen(homeButton->OnClick, &LevelFailedPopup::OnHomeButtonClick);
    Listen(restartButton->OnClick, &LevelFailedPopup::OnRestartButtonClick);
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
