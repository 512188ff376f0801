#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/shared/ui/buttons/IHintObject.h"

namespace Tessary::Shared::UI {

/// What all buttons of the game have in common: they pop in and out, give way under the finger and spring
/// back, and raise one click. The click's handler plays the sound. While a button or the popup around it
/// hides, it takes no taps.
class ButtonBase : public Component, public IHintObject {
public:
    /// How long a popup waits for the child before its button clicks itself.
    static constexpr float DEFAULT_AUTO_CLICK_TIME = 4;

    /// After `Show` has brought it to its full size.
    Event<> OnButtonAppeared;

    /// Grows from its present size; a hidden one from nothing.
    virtual void Show(float time, float delay);
    /// Calls back once it has shrunk away, then switches its object off.
    virtual void Hide(float time, float delay, Action callback = {});
    /// Its own flag, whatever lies around it.
    bool IsShown() const { return Object().IsActive(); }

    /// By its owner and by tutorials.
    virtual bool Interactable() const { return isInteractable && isInteractionEnabled; }
    /// The owner's switch.
    virtual void SetInteractable(bool interactable) { isInteractable = interactable; }
    /// The second switch, for tutorials and the flow of a level.
    virtual void EnableInteraction(bool enable) { isInteractionEnabled = enable; }

    /// The same as a tap, for others that were tapped in its place.
    void Click() { HandleClick(); }
    virtual void HandleClick();
    /// Clicks by itself after so many seconds, unless it was clicked before.
    void SetAutoClickTimer(float time);
    void ResetAutoClickState();
    /// Only while `OnClick` runs.
    bool ClickWasAuto() const { return clickWasAuto; }

    /// Notes the authored size as the one to come back to. It happens by itself when that is first needed.
    void TryInitialize();
    /// Without a positive time, the size is set and the callback run at once, whatever the delay.
    /// Without time it happens in the call, and there is no tween.
    engine::TweenId Scale(vec3 target, float time, float delay, engine::Ease ease, Action callback);
    void ScaleDown(float time);
    void ResetScale(float time, engine::Ease ease = engine::Ease::Linear, Action callback = {});

    const HintPosSettings& GetHintPosSettings() const override { return hintPos; }
    bool IsObjectShown() const override { return IsShown(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    static constexpr float PRESS_TIME = 0.15f;

    void OnWake() override;
    void OnDisable() override;
    /// Ends the running change of size without its callback.
    virtual void OnCancelScaleTween();

    /// Whether a finger may press it now.
    bool TakesPresses() const { return Interactable() && !IsLeaving(); }
    /// Gives way under the finger.
    void Press();
    /// Springs back if it was pressed, also when it was switched off meanwhile.
    void Release(Action callback = {});
    bool IsPressed() const { return isPressed; }

    float scaleDownMultiplier = 0.9f;
    HintPosSettings hintPos;
    vec3 initScale{1};
    engine::TweenSlot scaleTweenId;
    bool isInteractable = true;
    bool isInteractionEnabled = true;

private:
    /// It hides, or the popup around it does.
    bool IsLeaving() const;
    void Appeared();

    bool isInitialized = false;
    bool isPressed = false;
    bool isAppearing = false;
    bool isAutoClicking = false;
    bool clickWasAuto = false;
    RoutineHandle autoClick;
    engine::TweenId hideTweenId = engine::NoTween;
};

}
