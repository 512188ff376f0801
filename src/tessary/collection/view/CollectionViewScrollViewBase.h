#pragma once
#include "tessary/shared/ui/panels/UIScrollViewBase.h"

namespace engine {
class LayoutGroup;
}

namespace Tessary::Collection {

/// The base of the collection's three tabs: things that pop in one after the other, in a list that scrolls.
class CollectionViewScrollViewBase : public Shared::UI::UIScrollViewBase {
public:
    // Seconds. The long ones are for large things.
    static constexpr float ITEM_APPEAR_TIME = 0.2f;
    static constexpr float ITEM_APPEAR_DELAY = 0.05f;
    static constexpr float ITEM_APPEAR_TIME_LONG = 0.4f;
    static constexpr float ITEM_APPEAR_DELAY_LONG = 0.1f;

    bool IsShown() const { return Object().IsActiveInHierarchy(); }
    /// What is placed by the layout lies directly below it.
    SceneObject& ItemParent() const;
    /// Without its layout, everything stays where it is.
    void EnableLayoutGroup(bool enable);

    void Fields(engine::FieldVisitor& field) override;

protected:
    Ref<engine::LayoutGroup> layoutGroup;
};

}
