#include "quillory/club/popups/ClubScreen.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

using engine::Ease;
using engine::Tween;
using engine::vec2;

namespace Quillory::Subscription {

namespace {
const engine::Registered<ClubScreen> registered{
    engine::Registered<ClubScreen>("ClubScreen").Calls("OnClickClose", &ClubScreen::OnClickClose)};
}

void ClubScreen::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rootCanvas", rootCanvas);
    field("holder", holder);
    field("rootCanvasGroup", rootCanvasGroup);
}

void ClubScreen::Show() {
    if (!holder) return;
    holder->SetAnchoredPosition(StartOfSlide());
    sliding = Tween::MoveAnchored(*holder, vec2(0), SLIDE_TIME,
                                  {.easing = Ease::InOutSine, .onEnd = {this, &ClubScreen::Opened}});
}

void ClubScreen::TakeNoInput() {
    rootCanvasGroup->SetInteractable(false);
    rootCanvasGroup->blocksTouches = false;
}

void ClubScreen::Close() {
    if (isClosing) return;
    isClosing = true;
    TakeNoInput();
    closing = Tween::Fade(*rootCanvasGroup, 0, SLIDE_TIME,
                          {.easing = Ease::InOutSine, .onEnd = {this, [this] { Object().Destroy(); }}});
}

void ClubScreen::OnDisable() {
    const Event<> closed = std::exchange(OnClosed, {});
    closed();
}

}
