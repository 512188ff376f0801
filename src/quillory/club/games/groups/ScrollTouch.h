#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace engine {
class ScrollView;
}

namespace Quillory::Subscription::UI {

/// Tells when a finger takes hold of a scroll view. The page around a row is held with it: where the finger
/// will drag is not known yet, and nothing may slide away under it.
class ScrollTouch : public engine::Component, public engine::IPotentialDrag {
public:
    Event<> OnTouched;

    static ScrollTouch& Of(engine::ScrollView& view);

    void OnPotentialDrag(const engine::PointerEvent& event) override;
};

}
