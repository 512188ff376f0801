#include "tessary/shared/transitions/SceneButton.h"

#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<SceneButton> registered{"SceneButton"};
}

void SceneButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scene", scene);
}

void SceneButton::OnWake() {
    Listen(Object().Get<UI::ButtonBase>().OnClick, &SceneButton::Go);
}

void SceneButton::Go() {
    AudioController::PlayButtonClick();
    SceneTransitionManager::Instance->LoadScene(scene, false);
}

}
