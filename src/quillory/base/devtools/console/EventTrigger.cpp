#include "quillory/base/devtools/console/EventTrigger.h"

namespace Quillory {

namespace {
const engine::Registered<EventTrigger> registered{"EventTrigger"};
}

void EventTrigger::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("EnabledEvent", EnabledEvent);
    field("DisabledEvent", DisabledEvent);
}

}
