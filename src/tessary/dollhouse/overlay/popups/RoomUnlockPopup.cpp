#include "tessary/dollhouse/overlay/popups/RoomUnlockPopup.h"

#include "engine/ui/Label.h"
#include "engine/ui/WorldWindow.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/shared/progress/HexGameData.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<RoomUnlockPopup> registered{"RoomUnlockPopup"};
}

void RoomUnlockPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("playButton", playButton);
    field("levelNumberText", levelNumberText);
    field("roomWindow", roomWindow);
}

void RoomUnlockPopup::OnEnable() {
    PopupBase::OnEnable();
    SetLevelNumber(Shared::HexGameData::GetCurrentLevelNumber());
    Listen(Debugging::TessaryDebugTab::OnCurrentLevelChanged, &RoomUnlockPopup::SetLevelNumber);
    Listen(playButton->OnClick, &RoomUnlockPopup::OnPlayClicked);
}

void RoomUnlockPopup::Show(float time) {
    PopupBase::Show(time);
    playButton->Show(time, 0);
}

void RoomUnlockPopup::SetLevelNumber(int level) {
    levelNumberText->SetText(std::to_string(level));
}

void RoomUnlockPopup::SetRoom(const SceneObject& room, engine::vec3 middle, engine::vec2 size) {
    roomWindow->LookAt(room, middle, size);
}

void RoomUnlockPopup::OnPlayClicked() {
    Collection::DollhouseRoomTypeHelper::ClearRoomType();
    OnClickedPlayButton();
}

}
