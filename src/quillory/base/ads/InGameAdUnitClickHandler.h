#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace engine {
class Collider2D;
}

namespace Quillory {

class InGameAdUnit;

/// Passes taps on its element or its collider to the ad surface on its object or above.
class InGameAdUnitClickHandler : public engine::Component, public engine::IPointerClick {
public:
    void OnPointerClick(const engine::PointerEvent& event) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    void OnHandleClickChanged(Ref<InGameAdUnit> unit, bool handles);

    Ref<InGameAdUnit> ad_unit;
    Ref<engine::Collider2D> collider;
    /// The finger that came down on the collider.
    std::optional<int> finger;
};

}
