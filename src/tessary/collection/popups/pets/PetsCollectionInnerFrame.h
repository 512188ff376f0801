#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class GridLayout;
class ScrollView;
}

namespace Tessary::Collection {

/// The frame around the list. It makes room for the inspector.
class PetsCollectionInnerFrame : public Component {
public:
    void SetDefaultLayout();
    void SetInspectorLayout(bool forInspector);
    bool HasInspectorLayout() const { return isActive; }
    /// To the top, when the layout has its final size.
    void ResetScroll();

    SceneObject& EntriesParent() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    static constexpr float RESIZE_DURATION_SECONDS = 0.5f;

    void SetGrid(float x, int columnCount);
    void SetWidth(float width);
    void ScrollToTop();

    float defaultWidth = 0;
    int defaultColumnCount = 1;
    float defaultGridLayoutLocalXPosition = 0;
    float targetWidth = 0;
    int targetColumnCount = 1;
    float targetGridLayoutLocalXPosition = 0;
    Ref<SceneObject> rectTransform;
    Ref<engine::ScrollView> scrollRect;
    Ref<engine::GridLayout> gridLayout;

    /// The inspector has its room.
    bool isActive = false;
    engine::TweenSlot resizing;
    RoutineHandle scrollReset;
};

}
