#include "tessary/dollhouse/items/hints/ItemHint.h"

#include "engine/animation/Animator.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<ItemHint> registered{"ItemHint"};

constexpr std::string_view HINT_ACTIVE = "hintActive";
constexpr std::string_view HIDE_STATE = "Hide";

}

void ItemHint::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("hintScale", hintScale);
    field("animator", animator);
}

void ItemHint::ShowHint(DollhouseItemBase& newItem) {
    item = newItem;
    isHiding = false;
    itemScale = item->Object().WorldScale();
    Object().SetPosition(item->HintPosition());
    animator->SetBool(HINT_ACTIVE, true);
}

void ItemHint::HideHint(Action onHidden) {
    item = nullptr;
    isHiding = true;
    animator->SetBool(HINT_ACTIVE, false);
    engine::After(this, animator->Length(HIDE_STATE), [onHidden] { onHidden(); });
}

void ItemHint::OnUpdate() {
    if (!item) return;
    Object().SetLocalScale(item->Object().WorldScale() / itemScale * hintScale);
}

}
