#pragma once
#include <vector>

#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/controls/buttons/BasicButton.h"

namespace Quillory::Subscription::UI {

/// Leads to a group of games.
class GamesGroupShortcutButton : public BasicButton {
public:
    GamesTabGroupType Type() const { return type; }

    void Fields(engine::FieldVisitor& field) override;

private:
    GamesTabGroupType type = GamesTabGroupType::All;
};

class GameShortcutsGroup : public engine::Component {
public:
    Event<GamesTabGroupType> ShortcutClicked;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    std::vector<Ref<GamesGroupShortcutButton>> shortcutButtons;
};

}
