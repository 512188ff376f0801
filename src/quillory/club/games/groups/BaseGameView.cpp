#include "quillory/club/games/groups/BaseGameView.h"

#include "engine/ui/Image.h"

namespace Quillory::Subscription::UI {

void BaseGameView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("image", image);
    field("basicButton", basicButton);
}

void BaseGameView::Setup(GamesTabGame& shownGame) {
    game = &shownGame;
    Object().name = "Game_" + std::to_string(shownGame.id);
    // Its size no longer depends on where it lies.
    const engine::vec2 size = root->LocalRect().size;
    engine::RectPlacement placement = root->Placement();
    placement.anchorMin = placement.anchorMax = {0, 1};
    placement.sizeDelta = size;
    root->SetPlacement(placement);
}

engine::vec2 BaseGameView::PreferredSize() const {
    return root->LocalRect().size;
}

void BaseGameView::OnEnable() {
    Listen(basicButton->OnClick, [this](BasicButton&) { Clicked(*this); });
}

}
