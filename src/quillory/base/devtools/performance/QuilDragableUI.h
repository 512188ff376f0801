#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace engine {
class Button;
class Label;
}

namespace Quillory::PerformanceMonitor {

/// A panel that a finger can carry around, and that a button opens and closes. It is as high as all that lies
/// in it.
class QuilDragableUI : public engine::Component, public engine::IBeginDrag, public engine::IDrag {
public:
    void ExpandCollapse();
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    virtual void OnExpand() {}
    virtual void OnCollapse() {}
    void OnWake() override;
    void Resize();

private:
    Ref<engine::Button> expandCollapseButton;
    Ref<engine::Label> expandCollapseButtonText;
    /// From the finger to the panel.
    engine::vec3 offset{0};
    bool expanded = false;
};

}
