#include "quillory/club/controls/waiting/LoadingIndicatorController.h"

#include "engine/ui/CanvasGroup.h"

using engine::Ease;
using engine::Tween;
using engine::vec3;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<CircularLoadingAnimation> registeredCircles{
    engine::Registered<CircularLoadingAnimation>("CircularLoadingAnimation")
        .Calls("StartAnimation", &CircularLoadingAnimation::StartAnimation)};
const engine::Registered<LoadingIndicatorController> registeredIndicator{"LoadingIndicatorController"};
}

void CircularLoadingAnimation::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
    field("radius", radius);
    field("initialAngleOffset", initialAngleOffset);
    field("moveInOutTime", moveInOutTime);
    field("rotateByDegrees", rotateByDegrees);
    field("rotateTime", rotateTime);
    field("delay", delay);
}

void CircularLoadingAnimation::Init() {
    if (!children.empty()) return;
    for (engine::SceneObject* child : holder->Children()) children.emplace_back(child);
}

void CircularLoadingAnimation::StartAnimation() {
    Init();
    CancelTweens();
    Stop(cycle);
    if (!children.empty()) cycle = Run(Cycle());
}

Routine CircularLoadingAnimation::Cycle() {
    while (true) {
        engine::TweenId last;
        for (std::size_t i = 0; i < children.size(); ++i) {
            const float angle = glm::radians(initialAngleOffset + static_cast<float>(i) * 360 /
                                                                      static_cast<float>(children.size()));
            children[i]->SetPosition(holder->Position());
            last = Tween::MoveLocal(*children[i], vec3(std::cos(angle), std::sin(angle), 0) * radius,
                                    moveInOutTime, {.delay = delay, .easing = Ease::InOutSine});
        }
        co_await last;
        co_await Tween::RotateBy(*holder, vec3(0, 0, rotateByDegrees), rotateTime,
                                 {.easing = Ease::InOutSine});
        for (const auto& child : children)
            last = Tween::MoveLocal(*child, vec3(0), moveInOutTime, {.easing = Ease::InOutSine});
        co_await last;
    }
}

void CircularLoadingAnimation::CancelTweens() {
    if (holder) Tween::CancelAll(*holder);
    for (const auto& child : children)
        if (child) Tween::CancelAll(*child);
}

void CircularLoadingAnimation::OnDisable() {
    CancelTweens();
    for (const auto& child : children)
        if (child) child->SetLocalPosition(vec3(0));
}

void LoadingIndicatorController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rootCanvasGroup", rootCanvasGroup);
    field("loadingAnim", loadingAnim);
}

void LoadingIndicatorController::OnEnable() {
    rootCanvasGroup->alpha = 0;
    loadingAnim->Object().SetLocalScale(0);
}

void LoadingIndicatorController::TakeInput(bool takesInput) {
    rootCanvasGroup->SetInteractable(takesInput);
    rootCanvasGroup->blocksTouches = takesInput;
}

void LoadingIndicatorController::Enable() {
    fadingOut.Cancel();
    TakeInput(true);
    if (Object().IsActive()) return;
    Object().SetActive(true);
    Tween::Fade(*rootCanvasGroup, 1, FADE_TIME, {.easing = Ease::InOutSine});
    Tween::Scale(
        loadingAnim->Object(), vec3(1), FADE_TIME,
        {.easing = Ease::InOutSine, .onEnd = {loadingAnim.Get(), &CircularLoadingAnimation::StartAnimation}});
}

void LoadingIndicatorController::Disable(const Action& onComplete) {
    if (IsDisabling()) return;
    TakeInput(false);
    fadingOut = Tween::Fade(*rootCanvasGroup, 0, FADE_TIME,
                            {.easing = Ease::InOutSine, .onEnd = {this, [this, onComplete] {
                                                                      Object().SetActive(false);
                                                                      onComplete();
                                                                  }}});
}

void LoadingIndicatorController::InstantDisable() {
    fadingOut.Cancel();
    TakeInput(false);
    Object().SetActive(false);
}

void LoadingIndicatorController::OnDisable() {
    fadingOut.Cancel();
    if (loadingAnim) Tween::CancelAll(loadingAnim->Object());
    if (rootCanvasGroup) Tween::CancelAll(*rootCanvasGroup);
}

}
