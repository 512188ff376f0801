#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Animator;
}

namespace Tessary::Dollhouse {

class DollhouseItemBase;

/// A small marker that says: an animal can come here. It grows with its item.
class ItemHint : public Component {
public:
    void ShowHint(DollhouseItemBase& item);
    /// Calls back when it has disappeared.
    void HideHint(Action onHidden);
    /// Nothing while it disappears.
    DollhouseItemBase* Item() const { return item.Get(); }
    bool IsHiding() const { return isHiding; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    float hintScale = 1;
    Ref<engine::Animator> animator;
    Ref<DollhouseItemBase> item;
    /// When the marker appeared.
    vec3 itemScale{1};
    bool isHiding = false;
};

}
