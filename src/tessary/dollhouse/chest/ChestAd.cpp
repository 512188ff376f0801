#include "tessary/dollhouse/chest/ChestAd.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "quillory/base/ads/AdLocation.h"
#include "quillory/base/touch/ClickableCollider.h"
#include "tessary/analytics/ads/AdServicesWrapper.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/chest/RewardChestAnimationsController.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"
#include "tessary/shared/progress/DollhouseTutorialProgress.h"

using engine::Tween;
using Tessary::Analytics::AdServicesWrapper;
using Tessary::Shared::AudioController;
using Tessary::Shared::DollhouseTutorialProgress;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<ChestAd> registered{"ChestAd"};

/// From the end of its way.
constexpr float ARRIVED = 0.1f;

}

void ChestAd::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("dollhouseController", dollhouseController);
    field("cameraController", cameraController);
    field("canvas", canvas);
    field("animController", animController);
    field("colliders", colliders);
    field("appearTime", appearTime);
    field("hideTime", hideTime);
    field("cooldownTime", cooldownTime);
    field("sizeMinMax", sizeMinMax);
    field("sizeCurve", sizeCurve);
    field("amplitude", amplitude);
    field("amplitudeChangeTime", amplitudeChangeTime);
    field("cameraOffsetY", cameraOffsetY);
    field("moveSpeed", moveSpeed);
    field("boundsX", boundsX);
    field("boundsY", boundsY);
    field("flightSfx", flightSfx);
}

void ChestAd::OnWake() {
    initLocalPos = animController->Object().LocalPosition();
    animController->Init();
    animController->Hide(0);
}

void ChestAd::OnEnable() {
    Listen(cameraController->OnUpdateOrthoSize, &ChestAd::UpdateSize);
    Listen(dollhouseController->OnInputStateChanged, &ChestAd::OnInputStateChanged);
    UpdateSize(cameraController->ZoomFraction());
}

void ChestAd::UpdateSize(float zoomFraction) {
    const float share = std::clamp(sizeCurve.At(zoomFraction), 0.0f, 1.0f);
    Object().SetLocalScale(vec3(engine::Mix(sizeMinMax.x, sizeMinMax.y, share)));
}

void ChestAd::OnInputStateChanged(bool isTouchEnabled) {
    const bool enable = isTouchEnabled && DollhouseTutorialProgress::HasPassedCoreGameStep();
    if (enable == isInteractionEnabled) return;
    isInteractionEnabled = enable;
    if (enable) {
        flights = Run(Fly());
    } else {
        Stop(flights);
        Rest();
    }
}

// --- flying ------------------------------------------------------------------------------------------------

float ChestAd::FlightHeight() const {
    const engine::Camera& camera = cameraController->GetCamera();
    const float height = camera.Object().Position().y + cameraOffsetY * camera.size;
    return std::clamp(height, boundsY.x, boundsY.y);
}

Routine ChestAd::Fly() {
    bool startsLeft = engine::Random::Float(0, 1) > 0.5f;
    while (canvas->CanClaimRewards()) {
        co_await CrossTheView(startsLeft);
        Rest();
        co_await Seconds(hideTime + cooldownTime);
        const float view = cameraController->GetCamera().Object().Position().x;
        startsLeft = view - boundsX.x < boundsX.y - view;
    }
    Object().Destroy();
}

Routine ChestAd::CrossTheView(bool startsLeft) {
    const float start = startsLeft ? boundsX.x : boundsX.y;
    const float end = startsLeft ? boundsX.y : boundsX.x;
    const float depth = Object().Position().z;
    Object().SetPosition({start, FlightHeight(), depth});
    animController->PlayIdleAnimation(!startsLeft);
    wingBeat = AudioController::PlaySoundOnObject(flightSfx, &Object(),
                                                  {.spatial = true, .loop = true, .fadeInTime = appearTime});
    bobbing = Tween::Value<float>(
        this, -amplitude, amplitude, amplitudeChangeTime,
        {this,
         [this](float height) {
             animController->Object().SetLocalPosition(initLocalPos + vec3(0, height, 0));
         }},
        {.easing = engine::Ease::InOutSine, .repeat = engine::Endless, .backAndForth = true});
    engine::Answer<> shown;
    animController->Show(appearTime, shown);
    co_await shown;

    isFlying = true;
    while (glm::distance(Object().Position(), vec3(end, FlightHeight(), depth)) > ARRIVED) {
        co_await engine::NextFrame;
        Object().SetPosition(engine::MoveTowards(Object().Position(), vec3(end, FlightHeight(), depth),
                                                 moveSpeed * engine::Time::Delta()));
    }
}

void ChestAd::Rest() {
    isFlying = false;
    animController->Hide(hideTime);
    bobbing.Cancel();
    if (wingBeat) wingBeat->StopAndReturnToPool(hideTime);
    wingBeat = nullptr;
}

// --- taps --------------------------------------------------------------------------------------------------

void ChestAd::OnClickStart(vec3) {
    // One that is coming or leaving must not stop growing or shrinking.
    if (!isFlying || std::exchange(isBeingClicked, true)) return;
    animController->ScaleDown();
}

void ChestAd::OnClickContinue(vec3 touchPos) {
    if (!isBeingClicked) return;
    const bool isHeld = std::ranges::any_of(
        colliders, [&](const auto& collider) { return collider->OverlapPoint(touchPos); });
    if (isHeld && isFlying) return;
    OnClickCanceled(touchPos);
    if (isHeld) return;
    for (const auto& collider : colliders) collider->OnClickCanceled(touchPos);
}

void ChestAd::OnClickCanceled(vec3) {
    // A chest that is leaving goes on shrinking.
    if (std::exchange(isBeingClicked, false) && isFlying) animController->ResetScale();
}

void ChestAd::OnClickEnd(vec3) {
    if (!std::exchange(isBeingClicked, false)) return;
    animController->ResetScale();
    AudioController::PlayButtonClick();
    AdServicesWrapper::PlayAdRewarded(Quillory::AdLocation::KEYWORD_WATCH_AD_BUTTON,
                                      {this, &ChestAd::OnAdFinished}, "Dollhouse chest ad");
}

void ChestAd::OnAdFinished(bool wasWatched) {
    if (!wasWatched) return;
    const Ref<DollhouseCanvas> rewards = canvas;
    Object().Destroy();
    rewards->ClaimRewards();
}

}
