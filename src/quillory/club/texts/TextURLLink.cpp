#include "quillory/club/texts/TextURLLink.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

namespace Quillory::Subscription {

namespace {
const engine::Registered<TextURLLink> registeredLink{"TextURLLink"};
}

void TextURLLinkData::Fields(engine::FieldVisitor& field) {
    field("id", id);
    field("on_pointer_click_event", on_pointer_click_event);
}

void TextURLLink::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("links", links);
}

void TextURLLink::OnWake() {
    text_component = Object().Get<engine::Label>();
}

void TextURLLink::OnPointerClick(const engine::PointerEvent& event) {
    const std::string id(text_component->LinkAt(event.pressPosition));
    const auto link =
        std::find_if(links.begin(), links.end(), [&](const auto& known) { return known.id == id; });
    if (!id.empty() && link != links.end()) engine::CallAll(link->on_pointer_click_event);
}

}
