#pragma once
#include <vector>

#include "engine/ui/widgets/WiredCall.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// Makes authored calls when its object appears and when it goes.
class EventTrigger : public engine::Component {
public:
    std::vector<engine::WiredCall> EnabledEvent;
    std::vector<engine::WiredCall> DisabledEvent;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override { engine::CallAll(EnabledEvent); }
    void OnDisable() override { engine::CallAll(DisabledEvent); }
};

}
