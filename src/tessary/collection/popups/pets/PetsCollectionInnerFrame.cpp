#include "tessary/collection/popups/pets/PetsCollectionInnerFrame.h"

#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/widgets/ScrollView.h"

using engine::Tween;

namespace Tessary::Collection {

namespace {
const engine::Registered<PetsCollectionInnerFrame> registered{"PetsCollectionInnerFrame"};
}

void PetsCollectionInnerFrame::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("defaultWidth", defaultWidth);
    field("defaultColumnCount", defaultColumnCount);
    field("defaultGridLayoutLocalXPosition", defaultGridLayoutLocalXPosition);
    field("targetWidth", targetWidth);
    field("targetColumnCount", targetColumnCount);
    field("targetGridLayoutLocalXPosition", targetGridLayoutLocalXPosition);
    field("rectTransform", rectTransform);
    field("scrollRect", scrollRect);
    field("gridLayout", gridLayout);
}

SceneObject& PetsCollectionInnerFrame::EntriesParent() const {
    return gridLayout->Object();
}

void PetsCollectionInnerFrame::SetDefaultLayout() {
    isActive = false;
    resizing.Cancel();
    SetWidth(defaultWidth);
    SetGrid(defaultGridLayoutLocalXPosition, defaultColumnCount);
}

void PetsCollectionInnerFrame::SetInspectorLayout(bool forInspector) {
    isActive = forInspector;
    const float from = forInspector ? defaultWidth : rectTransform->LocalRect().size.x;
    if (forInspector) {
        SetGrid(targetGridLayoutLocalXPosition, targetColumnCount);
    } else {
        SetGrid(defaultGridLayoutLocalXPosition, defaultColumnCount);
    }
    resizing =
        Tween::Value<float>(this, from, forInspector ? targetWidth : defaultWidth, RESIZE_DURATION_SECONDS,
                            {this, &PetsCollectionInnerFrame::SetWidth}, {.easing = engine::Ease::OutExpo});
}

void PetsCollectionInnerFrame::SetGrid(float x, int columnCount) {
    SceneObject& grid = gridLayout->Object();
    grid.SetLocalPosition({x, grid.LocalPosition().y, 0});
    gridLayout->columns = columnCount;
}

void PetsCollectionInnerFrame::SetWidth(float width) {
    rectTransform->SetRectSize({width, rectTransform->LocalRect().size.y});
}

void PetsCollectionInnerFrame::ResetScroll() {
    Stop(std::exchange(scrollReset, {}));
    if (!Object().IsActiveInHierarchy()) return ScrollToTop();
    scrollReset = Run([this]() -> Routine {
        co_await engine::NextFrame;
        ScrollToTop();
    });
}

void PetsCollectionInnerFrame::ScrollToTop() {
    scrollRect->SetVerticalPosition(1);
}

}
