#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Leads from the club's home tab to all games: to a page of the web, or to the games' own tab.
class CheckAllGamesButton : public engine::Component, public engine::IPointerClick {
public:
    void OnPointerClick(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Ref<engine::SceneObject> holder;
};

}
