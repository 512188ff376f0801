#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Closes the panel. Where a game asks for it, it lets itself be waited for.
class NavigationBarCloseButton : public engine::Component, public engine::IPointerClick {
public:
    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Reset();

    Ref<engine::SceneObject> holder;
    engine::TweenSlot appearing;
    /// Once it has begun to appear it is there at once, until the panel closes.
    static inline bool startedAnimation = false;
};

}
