#include "tessary/start/intro/Loader.h"

#include "engine/animation/AnimatedSkeleton.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Scenes.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/start/BuildScenes.h"
#include "tessary/start/intro/ProgressBar.h"

using Quillory::Subscription::SubscriptionRoot;

namespace Tessary::Start {

namespace {

const engine::Registered<Loader> registered{"Loader"};

/// Where a load stops whose scene may not take over yet.
constexpr float LoadedProgress = 0.9f;

/// Adds all pictures below an object, about as large as they will be seen.
void DrawAsleep(const SceneObject& root, engine::DrawList& list) {
    for (auto* skeleton : root.FindAllInChildren<engine::AnimatedSkeleton>()) skeleton->Initialize();
    for (auto* renderer : root.FindAllInChildren<engine::Renderer>()) renderer->Draw(list, renderer->State());
    for (const auto* image : root.FindAllInChildren<engine::Image>(true)) {
        const auto sprite = image->GetSprite();
        if (!sprite) continue;
        // Canvases measure the screen when they wake. Until then their units are art pixels.
        auto corners = image->Object().WorldCorners();
        for (vec3& corner : corners) corner /= engine::Sprite::PixelsPerUnit;
        list.AddQuad({.texture = sprite->GetTexture()}, corners, sprite->uvMin, sprite->uvMax, 0);
    }
}

}

void Loader::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("progressBarHolder", progressBarHolder);
    field("progressBar", progressBar);
    field("sceneToLoad", sceneToLoad);
    field("audioPlayer", audioPlayer);
    field("intro", intro);
    field("spine_animation", spine_animation);
    field("loop_animation", loop_animation);
}

void Loader::OnWake() {
    progressBar->Refresh();
    progressBar->Value = progressValue;
    progressBarHolder->SetActive(false);
    Run(Load());
}

Routine Loader::Load() {
    co_await engine::NextFrame;
    asyncOperation = engine::Scenes::Load(sceneToLoad.empty() ? BuildScenes[1] : sceneToLoad, false);
    asyncOperation->OnLoaded.Add(this, &Loader::SendPictures);
    while (!asyncOperation->IsDone()) {
        const bool isLoaded = asyncOperation->Progress() >= LoadedProgress;
        progressValue = isLoaded ? 1 : asyncOperation->Progress() / LoadedProgress;
        if (!isLoaded) timer = 0;
        co_await engine::NextFrame;
    }
}

void Loader::SendPictures(std::span<SceneObject* const> scene) {
    engine::DrawList list;
    for (const SceneObject* root : scene) DrawAsleep(*root, list);
    // The menu of the parents' club slides into the title screen.
    if (const SceneObject* club = SubscriptionRoot::MainCanvasTransform()) DrawAsleep(*club, list);
    for (const SceneObject* root : scene)
        if (const auto* camera = root->FindInChildren<engine::Camera>())
            return engine::GraphicsDevice::SendAhead(list, camera->Projection() * camera->View());
}

void Loader::OnStart() {
    Listen(spine_animation->Animations().OnComplete, &Loader::OnAnimationComplete);
    Listen(spine_animation->Animations().OnEvent, &Loader::OnAnimationEvent);
}

void Loader::OnAnimationComplete(engine::TrackEntry& entry) {
    engine::AnimationState& animations = spine_animation->Animations();
    animations.OnComplete.Remove(this, &Loader::OnAnimationComplete);
    animations.Play(loop_animation, 0, true);
}

void Loader::OnAnimationEvent(engine::TrackEntry& entry, const std::string& name) {
    if (name == SPINE_EVENT_SOUND) {
        audioPlayer->isMuted = !Shared::AudioController::SoundsEnabled();
        audioPlayer->SetClip(intro);
        audioPlayer->Play();
    } else if (name == SPINE_EVENT_LOADER) {
        ShowBar();
    }
}

void Loader::ShowBar() {
    progressBarHolder->SetActive(true);
    progressBar->Value = progressValue;
    progressBar->OnDoneEvent.Add(this, [this] { scene_loaded = true; });
}

void Loader::OnUpdate() {
    if (!asyncOperation) return;
    if (scene_loaded && IsMascotInLoop()) asyncOperation->AllowActivation(true);
    timer += engine::Time::Delta();
    progressBar->Value += std::clamp(timer, 0.0f, 1.0f) * (progressValue - progressBar->Value);
}

bool Loader::IsMascotInLoop() const {
    const auto playing = spine_animation ? spine_animation->Animations().Current(0) : nullptr;
    return playing && playing->Name() == loop_animation;
}

}
