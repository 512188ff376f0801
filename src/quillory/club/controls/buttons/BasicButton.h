#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "engine/ui/widgets/WiredCall.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// The button of the club: it clicks, and a `ClickScaleAnimation` beside it shrinks it under the finger.
class BasicButton : public engine::Component, public engine::IPointerClick {
public:
    /// Before the sound. Authored calls come first.
    Event<BasicButton&> OnClick;

    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<engine::WiredCall> calls;
};

}
