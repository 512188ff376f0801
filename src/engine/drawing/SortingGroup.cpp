#include "engine/drawing/SortingGroup.h"

#include "engine/drawing/RenderQueue.h"

namespace engine {

namespace {
const Registered<SortingGroup> registered{"SortingGroup"};
}

void SortingGroup::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("order", order);
    field("isAtRoot", isAtRoot);
}

void SortingGroup::OnEnable() {
    RenderQueue::Add(*this);
}

void SortingGroup::OnDisable() {
    RenderQueue::Remove(*this);
}

}
