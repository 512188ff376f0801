#include "engine/drawing/SpriteMask.h"

#include "engine/drawing/RenderQueue.h"

namespace engine {

namespace {
const Registered<SpriteMask> registered{"SpriteMask"};
}

void SpriteMask::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("sprite", sprite);
    field("cutoff", cutoff);
    field("hasRange", hasRange);
    field("frontOrder", frontOrder);
    field("backOrder", backOrder);
}

void SpriteMask::OnEnable() {
    RenderQueue::Add(*this);
}

void SpriteMask::OnDisable() {
    RenderQueue::Remove(*this);
}

}
