#include "tessary/hexgame/popups/GamePausedPopup.h"

#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<GamePausedPopup> registered{"GamePausedPopup"};
}

void GamePausedPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("homeButton", homeButton);
}

void GamePausedPopup::Init(Action newOnHomeButtonClicked, Action newOnCloseButtonClicked) {
    // The popup may have vanished without an answer, for example when the level was won under it.
    RemoveHandlers();
    onHomeButtonClicked = std::move(newOnHomeButtonClicked);
    onCloseButtonClicked = std::move(newOnCloseButtonClicked);
    homeButton->OnClick.Add(this, &GamePausedPopup::OnHome);
    OnClose.Add(this, &GamePausedPopup::OnClosed);
}

void GamePausedPopup::RemoveHandlers() {
    homeButton->OnClick.Remove(this, &GamePausedPopup::OnHome);
    OnClose.Remove(this, &GamePausedPopup::OnClosed);
}

void GamePausedPopup::OnHome() {
    RemoveHandlers();
    Shared::AudioController::PlayButtonClick();
    onHomeButtonClicked();
}

void GamePausedPopup::OnClosed() {
    RemoveHandlers();
    onCloseButtonClicked();
}

}
