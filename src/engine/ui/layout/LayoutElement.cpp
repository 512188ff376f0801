#include "engine/ui/layout/LayoutElement.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
const Registered<LayoutElement> registered{"LayoutElement"};
}

void LayoutElement::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("preferredSize", preferredSize);
}

float PreferredLength(const SceneObject& object, int axis) {
    const auto* element = object.Find<LayoutElement>();
    if (element && element->IsEnabled() && element->preferredSize[axis] >= 0)
        return element->preferredSize[axis];

    float largest = LayoutElement::NoWish;
    for (Component* component : object.Components()) {
        if (!component->IsEnabled() || component->IsDoomed()) continue;
        if (const auto* item = dynamic_cast<ILayoutItem*>(component))
            largest = std::max(largest, item->PreferredLength(axis));
    }
    return largest >= 0 ? largest : object.LocalRect().size[axis];
}

}
