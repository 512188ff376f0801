#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace engine {
class Button;
}

namespace Tessary::Shared::UI {

/// A button of a canvas. It stands beside the engine's button, which tells it of clicks.
class AnimatableButton : public ButtonBase, public engine::IPointerDown, public engine::IPointerUp {
public:
    /// Adds a handler and makes it interactable.
    void Initialize(Action callback);

    void SetInteractable(bool interactable) override;
    /// Only while it is interactable.
    void HandleClick() override;

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    Ref<engine::Button> button;
};

/// For hold-to-repeat: it acts in every frame while it is held, and clicks once on release, wherever the
/// finger is.
class PointerDownButton : public AnimatableButton {
public:
    Event<> OnStartedClick;
    Event<> OnContinuedClick;

    void HandleClick() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    bool isPointerDown = false;
    bool wasClicked = false;
};

/// Draws the eye by growing and shrinking until it is pressed.
class PulsatingButton : public AnimatableButton {
public:
    void PlayPulsateAnimation();

    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float pulsateTime = 1;
    engine::Ease pulsateEase = engine::Ease::InOutSine;
};

/// A second area that acts as a button elsewhere.
class AnimatableButtonExtension : public Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<engine::Button> button;
    Ref<AnimatableButton> animatableButton;
};

}
