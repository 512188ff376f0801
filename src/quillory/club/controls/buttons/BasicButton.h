#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "engine/ui/widgets/WiredCall.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

class ClickScaleAnimation;

/// The button of the club: it shrinks under the finger and clicks.
class BasicButton : public engine::Component,
                    public engine::IPointerDown,
                    public engine::IPointerUp,
                    public engine::IPointerClick {
public:
    /// Before the sound. Authored calls come first.
    Event<BasicButton&> OnClick;

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;

private:
    Ref<ClickScaleAnimation> clickScaleAnimation;
    std::vector<engine::WiredCall> calls;
};

}
