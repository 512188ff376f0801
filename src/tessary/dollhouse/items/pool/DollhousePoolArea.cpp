#include "tessary/dollhouse/items/pool/DollhousePoolArea.h"

#include "tessary/dollhouse/items/pool/DollhousePool.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhousePoolArea> registered{"DollhousePoolArea"};
}

void DollhousePoolArea::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("pool", pool);
}

void DollhousePoolArea::OnWake() {
    items = DollhouseItems(Object());
}

void DollhousePoolArea::OnStart() {
    items.Init(false);
}

}
