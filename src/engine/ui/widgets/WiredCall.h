#pragma once
#include <string>
#include <vector>

#include "engine/events/Ref.h"

namespace engine {

class FieldVisitor;
class SceneObject;

/// An operation that an authored file ties to an event, such as a button's click:
/// `{ "target": "#Panel", "call": "Close", "argument": "2" }`.
struct WiredCall {
    Ref<SceneObject> target;
    std::string call;
    std::string argument;

    /// A missing target or operation is logged.
    void operator()() const;
    void Fields(FieldVisitor& field);
};

void CallAll(const std::vector<WiredCall>& calls);

}
