#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Leads from the site's tab to the games' own.
class ZeruZevCheckAllGamesButton : public engine::Component, public engine::IPointerClick {
public:
    void OnPointerClick(const engine::PointerEvent& event) final;

protected:
    virtual void ShowGames();
};

/// The one of the home tab leads to a page of the web instead, where the club's server names one.
class CheckAllGamesButton : public ZeruZevCheckAllGamesButton {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void ShowGames() override;

private:
    Ref<engine::SceneObject> holder;
};

}
