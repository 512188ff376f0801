#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// A game's own button that opens the panel and slides away while that is open.
class SubscriptionMenuButton : public engine::Component, public engine::IPointerUp {
public:
    /// Before the panel opens.
    Event<SubscriptionMenuButton&> OnClick;
    engine::SceneObject& RectTransform() const { return *root; }

    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> root;
    bool animate = true;
    float animationTime = 0.4f;
    engine::vec2 appearedAnchoredPos{0};
    engine::vec2 disappearedAnchoredPos{0};
    float openCloseTimer = 0;
};

}
