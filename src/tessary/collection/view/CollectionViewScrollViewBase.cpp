#include "tessary/collection/view/CollectionViewScrollViewBase.h"

#include "engine/ui/layout/LayoutGroup.h"

namespace Tessary::Collection {

void CollectionViewScrollViewBase::Fields(engine::FieldVisitor& field) {
    UIScrollViewBase::Fields(field);
    field("layoutGroup", layoutGroup);
}

SceneObject& CollectionViewScrollViewBase::ItemParent() const {
    return layoutGroup->Object();
}

void CollectionViewScrollViewBase::EnableLayoutGroup(bool enable) {
    layoutGroup->SetEnabled(enable);
}

}
