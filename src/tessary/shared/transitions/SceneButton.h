#pragma once
#include "tessary/shared/transitions/SceneTransitionManager.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Makes the button of its object lead to another scene.
class SceneButton : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Go();

    Scene scene = Scene::TitleScreen;
};

}
