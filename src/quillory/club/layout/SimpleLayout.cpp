#include "quillory/club/layout/SimpleLayout.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<SimpleHorizontalLayout> registeredHorizontal{"SimpleHorizontalLayout"};
const engine::Registered<SimpleVerticalLayout> registeredVertical{"SimpleVerticalLayout"};
}

void SimpleHorizontalLayout::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("spacing", spacing);
    field("leftPadding", paddingBefore);
    field("rightPadding", paddingAfter);
    field("updateWidth", resized);
}

void SimpleVerticalLayout::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("spacing", spacing);
    field("topPadding", paddingBefore);
    field("botPadding", paddingAfter);
    field("updateHeight", resized);
}

void SimpleLayout::Fit() {
    const auto children = Object().Children();
    if (childElements.size() != children.size()) childElements.assign(children.begin(), children.end());

    // y points up, and the first child lies on top.
    const float direction = axis == 0 ? 1 : -1;
    float place = paddingBefore;
    for (const auto& child : childElements) {
        if (!child || !child->IsActive()) continue;
        const float length = child->LocalRect().size[axis];
        if (std::isnan(length)) continue;
        engine::vec3 position = child->LocalPosition();
        if (position[axis] != direction * place) {
            position[axis] = direction * place;
            child->SetLocalPosition(position);
        }
        place += spacing + length;
    }

    const float total = std::min(std::abs(place - spacing + paddingAfter), std::numeric_limits<float>::max());
    bool hasChanged = false;
    for (const auto& element : resized) {
        if (!element || element->LocalRect().size[axis] == total) continue;
        engine::vec2 size = element->LocalRect().size;
        size[axis] = total;
        element->SetRectSize(size);
        hasChanged = true;
    }
    if (hasChanged) SizeChanged();
}

}
