#include "tessary/shared/transitions/SceneTransitionManager.h"

#include "engine/drawing/GraphicsDevice.h"
#include "engine/log/Log.h"
#include "engine/objects/routines/Tween.h"
#include "engine/objects/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/progress/SessionData.h"
#include "tessary/shared/transitions/SceneInterlude.h"
#include "tessary/shared/transitions/TransitionDots.h"
#include "tessary/shared/transitions/TransitionKap.h"

using engine::Tween;
using Quillory::TouchControls;

namespace Tessary::Shared {

namespace {

const engine::Registered<SceneTransitionManager> registered{"SceneTransitionManager"};

void SetAlpha(engine::Image& image, float alpha) {
    image.SetColor(image.GetColor().WithAlpha(alpha));
}

void Play(const Asset<engine::AudioClip>& clip) {
    AudioController::PlayOnce(clip);
}

}

void SceneTransitionManager::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("canvas", canvas);
    field("transitionOutSound", transitionOutSound);
    field("transitionInSound", transitionInSound);
    field("backgroundBase", backgroundBase);
    field("backgroundPatternOverlay", backgroundPatternOverlay);
    field("backgroundPattern", backgroundPattern);
    field("backgroundPatternAlpha", backgroundPatternAlpha);
    field("foregroundParts", foregroundParts);
    field("transitionKap", transitionKap);
    field("transitionDots", transitionDots);
    field("interlude", interlude);
}

void SceneTransitionManager::OnWake() {
    if (Instance) return Object().Destroy();
    Instance = this;
    canvas->SetActive(false);
    // Below a root that stays, it stays with that.
    if (!Object().Parent()) Object().SetPersistent();
    for (const auto& part : foregroundParts) part->SetColor(engine::Color().WithAlpha(0));
    currentScene = engine::ValueOf<Scene>(engine::Scenes::ActiveName()).value_or(Scene::TitleScreen);
}

void SceneTransitionManager::OnDestroy() {
    if (Instance == this) Instance = nullptr;
}

void SceneTransitionManager::LoadScene(Scene scene, bool tryShowAd) {
    if (IsTransitioning()) return;
    if (TouchControls::Instance) TouchControls::Instance->SetTouchEnabled(false);
    if (interlude) interlude->OnSceneLeft(currentScene);
    const Scene left = std::exchange(currentScene, scene);
    ActivateTransition({this, &SceneTransitionManager::LeaveScene, left, tryShowAd});
}

void SceneTransitionManager::LeaveScene(Scene left, bool tryShowAd) {
    SceneTransitionOutEvent();
    const auto place = SessionData::GetEntry<std::string>(SessionDataKeys::INTERSTITIAL_AD_LOCATION, {});
    SessionData::RemoveEntry(SessionDataKeys::INTERSTITIAL_AD_LOCATION);

    const Action load(this, &SceneTransitionManager::LoadCurrentScene);
    if (!tryShowAd || !interlude || !interlude->TryPlay(left, place, load)) load();
}

void SceneTransitionManager::LoadCurrentScene() {
    const std::string name(engine::NameOf(currentScene));
    engine::Scenes::Load(name)->OnDone.Add(this, [this, name] {
        engine::Log::Info("Scene loaded async: " + name);
        ResumeTransition({});
    });
}

void SceneTransitionManager::ActivateTransition(Action onTransitionOut) {
    if (IsTransitioning()) return;
    Play(transitionOutSound);
    Cover(DEFAULT_TRANSITION_TIME, std::move(onTransitionOut));
}

void SceneTransitionManager::ActivateQuickTransition(Action onTransitionOut) {
    if (!IsTransitioning()) Cover(0, std::move(onTransitionOut));
}

void SceneTransitionManager::Cover(float time, Action onTransitionOut) {
    phase = Phase::Covering;
    canvas->SetActive(true);
    Tween::Value<float>(this, 0, 1, time, {this, &SceneTransitionManager::SetBackgroundAlpha},
                        {.onEnd = {this, [this, onTransitionOut] {
                                       phase = Phase::Covered;
                                       ShowForeground();
                                       onTransitionOut();
                                   }}});
}

void SceneTransitionManager::ShowForeground() {
    transitionKap->ResetKap();
    transitionDots->ResetDots();
    Tween::Value<float>(this, 0, 1, DEFAULT_TRANSITION_TIME,
                        {this, &SceneTransitionManager::SetForegroundAlpha},
                        {.onEnd = {this, [this] {
                                       phase = Phase::FullyShown;
                                       transitionKap->StartAnimating();
                                       transitionDots->StartAnimating();
                                   }}});
}

void SceneTransitionManager::ResumeTransition(Action onTransitionBackIn) {
    if (IsTransitioning() && !engine::IsRunning(uncovering))
        uncovering = Run(Uncover(std::move(onTransitionBackIn)));
}

Routine SceneTransitionManager::Uncover(Action onTransitionBackIn) {
    const auto isReady = [this] {
        return phase == Phase::FullyShown && engine::GraphicsDevice::HasEveryPicture();
    };
    if (!isReady()) co_await engine::Until(isReady);

    Play(transitionInSound);
    transitionKap->StopAnimating();
    transitionDots->StopAnimating();
    Tween::Value<float>(this, 1, 0, DEFAULT_TRANSITION_TIME,
                        {this, &SceneTransitionManager::SetForegroundAlpha});
    constexpr float Wait = DEFAULT_TRANSITION_TIME / 2;
    Tween::Value<float>(this, 1, 0, DEFAULT_TRANSITION_TIME,
                        {this, &SceneTransitionManager::SetBackgroundAlpha}, {.delay = Wait});
    co_await Seconds(Wait + DEFAULT_TRANSITION_TIME);

    canvas->SetActive(false);
    phase = Phase::Idle;
    onTransitionBackIn();
}

void SceneTransitionManager::SetBackgroundAlpha(float alpha) {
    SetAlpha(*backgroundBase, alpha);
    SetAlpha(*backgroundPattern, backgroundPatternAlpha * alpha);
    SetAlpha(*backgroundPatternOverlay, backgroundPatternAlpha * alpha);
}

void SceneTransitionManager::SetForegroundAlpha(float alpha) {
    for (const auto& part : foregroundParts) SetAlpha(*part, alpha);
}

}
