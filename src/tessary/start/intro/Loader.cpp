#include "tessary/start/intro/Loader.h"

#include "engine/animation/AnimatedSkeleton.h"
#include "engine/objects/Scenes.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Time.h"
#include "tessary/start/BuildScenes.h"
#include "tessary/start/intro/ProgressBar.h"

namespace Tessary::Start {

namespace {

const engine::Registered<Loader> registered{"Loader"};

/// Where a load stops whose scene may not take over yet.
constexpr float LoadedProgress = 0.9f;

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
    while (!asyncOperation->IsDone()) {
        const bool isLoaded = asyncOperation->Progress() >= LoadedProgress;
        progressValue = isLoaded ? 1 : asyncOperation->Progress() / LoadedProgress;
        if (!isLoaded) timer = 0;
        co_await engine::NextFrame;
    }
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
