#pragma once
#include "quillory/Quillory.h"

namespace engine {
class CanvasGroup;
}

namespace Quillory::Subscription::UI {

/// Circles that leave the middle, turn and come back, again and again.
class CircularLoadingAnimation : public engine::Component {
public:
    void StartAnimation();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;

private:
    void Init();
    Routine Cycle();
    void CancelTweens();

    Ref<engine::SceneObject> holder;
    float radius = 50;
    float initialAngleOffset = 0;
    float moveInOutTime = 0.15f;
    float rotateByDegrees = 180;
    float rotateTime = 0.15f;
    float delay = 0;
    /// The holder's children as they were at first.
    std::vector<Ref<engine::SceneObject>> children;
    engine::RoutineHandle cycle;
};

/// Shows that something is on its way, and fades in and out.
class LoadingIndicatorController : public engine::Component {
public:
    static constexpr float FADE_TIME = 0.35f;

    void Enable();
    /// `onComplete` is not called when it is fading out already.
    void Disable(const Action& onComplete = {});
    void InstantDisable();
    bool IsDisabling() const { return fadingOut.IsRunning(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void TakeInput(bool takesInput);

    Ref<engine::CanvasGroup> rootCanvasGroup;
    Ref<CircularLoadingAnimation> loadingAnim;
    engine::TweenSlot fadingOut;
};

}
