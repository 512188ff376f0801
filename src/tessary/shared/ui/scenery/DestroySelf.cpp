#include "tessary/shared/ui/scenery/DestroySelf.h"

#include "engine/time/Time.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<DestroySelf> registered{"DestroySelf"};
}

void DestroySelf::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("timer", timer);
}

void DestroySelf::OnUpdate() {
    timer -= engine::Time::Delta();
    if (timer <= 0) Object().Destroy();
}

}
