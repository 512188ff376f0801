#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

class ClickScaleAnimation;

/// Leads from the club's home tab to all games: to a page of the web, or to the games' own tab.
class CheckAllGamesButton : public engine::Component,
                            public engine::IPointerDown,
                            public engine::IPointerUp,
                            public engine::IPointerClick {
public:
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Ref<engine::SceneObject> holder;
    Ref<ClickScaleAnimation> clickScaleAnimation;
};

}
