#include "engine/ui/widgets/WiredCall.h"

#include "engine/authored/Fields.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"

namespace engine {

void WiredCall::operator()() const {
    if (!target) {
        Log::Warning("\"" + call + "\" is tied to an object that is missing");
    } else if (!target->Call(call, argument)) {
        Log::Warning("Nothing on " + target->Path() + " knows \"" + call + "\"");
    }
}

void WiredCall::Fields(FieldVisitor& field) {
    field("target", target);
    field("call", call);
    field("argument", argument);
}

void CallAll(const std::vector<WiredCall>& calls) {
    // The caller may be destroyed by one of them.
    for (const WiredCall& call : std::vector(calls)) call();
}

}
