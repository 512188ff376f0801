#include "quillory/club/games/groups/GameShortcutsGroup.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<GamesGroupShortcutButton> registeredButton{"GamesGroupShortcutButton"};
const engine::Registered<GameShortcutsGroup> registeredGroup{"GameShortcutsGroup"};
}

void GamesGroupShortcutButton::Fields(engine::FieldVisitor& field) {
    BasicButton::Fields(field);
    field("type", type);
}

void GameShortcutsGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("shortcutButtons", shortcutButtons);
}

void GameShortcutsGroup::OnEnable() {
    for (const auto& button : shortcutButtons)
        Listen(button->OnClick, [this, type = button->Type()](BasicButton&) { ShortcutClicked(type); });
}

}
