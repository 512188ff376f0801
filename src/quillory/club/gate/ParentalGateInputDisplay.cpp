#include "quillory/club/gate/ParentalGateInputDisplay.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ParentalGateInputDisplayView> registeredView{"ParentalGateInputDisplayView"};
const engine::Registered<ParentalGateInputDisplayController> registeredController{
    "ParentalGateInputDisplayController"};
}

void ParentalGateInputDisplayView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("dot", dot);
    field("text", text);
}

void ParentalGateInputDisplayView::Display(std::string_view digit) {
    text->SetText(std::string(digit));
    dot->Object().SetActive(digit.empty());
}

void ParentalGateInputDisplayController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("views", views);
}

void ParentalGateInputDisplayController::DisplayInput(std::string_view input) {
    for (std::size_t i = 0; i < views.size(); ++i)
        views[i]->Display(i < input.size() ? input.substr(i, 1) : std::string_view());
}

}
