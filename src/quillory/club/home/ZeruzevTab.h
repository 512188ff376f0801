#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

class SimpleVerticalLayout;

/// The tab of the club's site. Until there is one, it says so and leads to the games.
class ZeruzevTab : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void ShowWhatThereIs();
    Routine AskForSite();

    Ref<engine::SceneObject> holder;
    Ref<engine::SceneObject> topGroupRoot;
    /// Takes the room that the top group leaves.
    Ref<engine::SceneObject> infoGroupRoot;
    Ref<SimpleVerticalLayout> rootVerticalLayout;
    Ref<engine::SceneObject> bottomComingSoonImage;
    float infoGroupMinHeight = 800;
    /// The picture needs a squarer screen.
    float bottomImageAppearAspectFloor = 1;
    Ref<engine::SceneObject> uiWebView;
    Ref<engine::SceneObject> comingSoonView;
};

}
