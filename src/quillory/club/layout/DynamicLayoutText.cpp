#include "quillory/club/layout/DynamicLayoutText.h"

#include "engine/ui/Label.h"
#include "engine/ui/layout/Layout.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<DynamicLayoutText> registered{"DynamicLayoutText"};
}

void DynamicLayoutText::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rectTransform", rectTransform);
    field("text", text);
    field("maxWidth", maxWidth);
    field("minHeight", minHeight);
    field("padding", padding);
}

void DynamicLayoutText::SetText(std::string newText) {
    text->SetText(std::move(newText));
    sizeUpdated = false;
    UpdateLayout();
}

const std::string& DynamicLayoutText::MessageText() const {
    return text->GetText();
}

void DynamicLayoutText::SetColor(const engine::Color& color) {
    text->SetColor(color);
}

engine::Color DynamicLayoutText::GetColor() const {
    return text->GetColor();
}

engine::vec2 DynamicLayoutText::GetPreferredSizeDelta() const {
    const float width = text->PreferredSize().x + padding.x;
    if (width < maxWidth) return {width, minHeight + padding.y};
    return {maxWidth, text->PreferredSize(maxWidth - padding.x).y + padding.y};
}

void DynamicLayoutText::UpdateLayout() {
    if (!rectTransform || !text) return;
    rectTransform->SetRectSize(GetPreferredSizeDelta());
    engine::Layout::Rebuild(*rectTransform);
}

void DynamicLayoutText::OnUpdate() {
    if (std::exchange(sizeUpdated, true)) return;
    UpdateLayout();
}

}
