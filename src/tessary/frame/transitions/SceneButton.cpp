#include "tessary/frame/transitions/SceneButton.h"

#include "engine/ui/widgets/Button.h"
#include "tessary/frame/audio/AudioController.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<SceneButton> registered{"SceneButton"};
}

void SceneButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scene", scene);
}

void SceneButton::OnWake() {
    Object().Get<engine::Button>().OnClick.Add(this, &SceneButton::Go);
}

void SceneButton::Go() {
    AudioController::PlayButtonClick();
    SceneTransitionManager::Instance->LoadScene(scene, false);
}

}
