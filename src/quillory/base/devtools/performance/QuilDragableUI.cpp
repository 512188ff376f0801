#include "quillory/base/devtools/performance/QuilDragableUI.h"

#include "engine/ui/Label.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/widgets/Button.h"

namespace Quillory::PerformanceMonitor {

namespace {
constexpr const char* EXPAND_TEXT = "Expand";
constexpr const char* COLLAPSE_TEXT = "Collapse";
}

void QuilDragableUI::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("expandCollapseButton", expandCollapseButton);
    field("expandCollapseButtonText", expandCollapseButtonText);
}

void QuilDragableUI::OnWake() {
    Listen(expandCollapseButton->OnClick, &QuilDragableUI::ExpandCollapse);
    expandCollapseButtonText->SetText(EXPAND_TEXT);
}

void QuilDragableUI::ExpandCollapse() {
    expanded = !expanded;
    expandCollapseButtonText->SetText(expanded ? COLLAPSE_TEXT : EXPAND_TEXT);
    if (expanded) {
        OnExpand();
    } else {
        OnCollapse();
    }
    Resize();
    engine::Layout::Rebuild(Object());
}

void QuilDragableUI::Resize() {
    constexpr float RoomAround = 50;
    float height = RoomAround;
    for (const engine::SceneObject* child : Object().Children()) height += child->LocalRect().size.y;
    Object().SetRectSize({Object().LocalRect().size.x, height});
}

void QuilDragableUI::OnBeginDrag(const engine::PointerEvent& event) {
    offset = Object().Position() - engine::vec3(event.position, 0);
}

void QuilDragableUI::OnDrag(const engine::PointerEvent& event) {
    Object().SetPosition(engine::vec3(event.position, 0) + offset);
}

}
