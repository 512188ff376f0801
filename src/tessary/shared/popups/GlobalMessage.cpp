#include "tessary/shared/popups/GlobalMessage.h"

#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "tessary/shared/ui/panels/UIPanel.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<GlobalMessage> registered{"GlobalMessage"};
}

void GlobalMessage::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("messagePanel", messagePanel);
    field("messageText", messageText);
}

void GlobalMessage::OnWake() {
    Singleton::OnWake();
    if (IsKept() && !Object().Parent()) Object().SetPersistent();
}

void GlobalMessage::OnStart() {
    if (!isShowingMessage) messagePanel->Hide(0, 0);
}

void GlobalMessage::OnUpdate() {
    if (!isShowingMessage) return;
    showTimer += engine::Time::Delta();
    if (showTimer >= SHOW_TIME) Hide();
}

void GlobalMessage::Show(std::string message) {
    isShowingMessage = true;
    showTimer = 0;
    messageText->SetText(std::move(message));
    messagePanel->Show(APPEAR_TIME, 0);
}

void GlobalMessage::Hide() {
    if (std::exchange(isShowingMessage, false)) messagePanel->Hide(HIDE_TIME, 0);
}

}
