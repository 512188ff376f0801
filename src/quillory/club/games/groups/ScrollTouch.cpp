#include "quillory/club/games/groups/ScrollTouch.h"

#include "engine/ui/pointer/Pointer.h"
#include "engine/ui/widgets/ScrollView.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ScrollTouch> registered{"ScrollTouch"};
}

ScrollTouch& ScrollTouch::Of(engine::ScrollView& view) {
    auto* touch = view.Object().Find<ScrollTouch>();
    return touch ? *touch : view.Object().Add<ScrollTouch>();
}

void ScrollTouch::OnPotentialDrag(const engine::PointerEvent& event) {
    OnTouched();
    const engine::SceneObject* around = Object().Parent();
    const auto* page = around ? around->FindInAncestors<engine::ScrollView>() : nullptr;
    if (page) engine::Pointer::Send(page->Object(), &engine::IPotentialDrag::OnPotentialDrag, event);
}

}
