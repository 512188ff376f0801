#include "tessary/frame/transitions/SceneTransitionManager.h"

#include "engine/objects/Scenes.h"
#include "engine/time/Tween.h"
#include "engine/ui/CanvasGroup.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<SceneTransitionManager> registered{"SceneTransitionManager"};
}

Ref<SceneTransitionManager> SceneTransitionManager::Instance;

void SceneTransitionManager::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("canvas", canvas);
    field("cover", cover);
}

void SceneTransitionManager::OnWake() {
    if (Instance) {
        Object().Destroy();
        return;
    }
    Instance = this;
    canvas->SetActive(false);
}

void SceneTransitionManager::LoadScene(Scene scene) {
    if (!std::exchange(isTransitioning, true)) Run(Change(scene));
}

Routine SceneTransitionManager::Change(Scene scene) {
    canvas->SetActive(true);
    Cover(1);
    co_await Seconds(DEFAULT_TRANSITION_TIME);

    const auto load = engine::Scenes::Load(std::string(engine::NameOf(scene)));
    // The loading picture is never a mere flash.
    co_await Seconds(DEFAULT_TRANSITION_TIME);
    co_await engine::Until([load] { return load->IsDone(); });

    Cover(0);
    co_await Seconds(DEFAULT_TRANSITION_TIME);
    canvas->SetActive(false);
    isTransitioning = false;
}

void SceneTransitionManager::Cover(float alpha) {
    cover->SetColor(engine::Color().WithAlpha(1 - alpha));
    engine::Tween::Fade(*cover, alpha, DEFAULT_TRANSITION_TIME);
}

}
