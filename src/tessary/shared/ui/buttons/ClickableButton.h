#pragma once
#include "quillory/base/touch/IClickable.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace engine {
class Collider2D;
class Image;
class ParticleSystem;
}

namespace Tessary::Shared {
class ShinySpriteWorld;
}

namespace Tessary::Shared::UI {

/// The base of the buttons that a scene's touch router presses. A finger that slides off loses the button.
class TouchedButton : public ButtonBase, public Quillory::IClickable {
public:
    bool CanClick() const override { return TakesPresses(); }
    void OnClickStart(vec3 touchPos) override;
    void OnClickContinue(vec3 touchPos) override;
    void OnClickEnd(vec3 touchPos) override;
    void OnClickCanceled(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

protected:
    void OnUpdate() override;
    /// Whether a finger at this place of the screen still holds it.
    virtual bool IsHeldAt(vec3 touchPos) const { return true; }

private:
    /// When the router last told of the finger. It can forget one without a word.
    std::uint64_t touchedFrame = 0;
};

/// One with a collider in the scene.
class ClickableButton : public TouchedButton {
protected:
    void OnWake() override;
    bool IsHeldAt(vec3 touchPos) const override;

private:
    Ref<engine::Collider2D> buttonCollider;
};

/// One that a finger can't lose by moving away.
class ClickableButton3D : public TouchedButton {};

/// An image that the touch router presses. Its colour shows whether its owner has switched it on.
class ClickableButtonUI : public TouchedButton {
public:
    void SetInteractable(bool interactable) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    bool IsHeldAt(vec3 touchPos) const override;

private:
    void ShowInteractable(bool interactable);

    Ref<engine::Image> image;
    engine::Color enabledColor;
    engine::Color disabledColor{0.8f, 0.8f, 0.8f, 1};
    bool cancelClickWhenPointerIsAway = false;
};

/// Acts again and again while a finger holds it.
class ContinuouslyClickableButtonUI : public ClickableButtonUI {
public:
    Event<> OnStartedClick;
    Event<> OnContinuedClick;

    void OnClickStart(vec3 touchPos) override;
    void OnClickContinue(vec3 touchPos) override;
};

/// A gleam runs over it now and then.
class ShinyButton : public ClickableButton {
public:
    void PlayIdleAnimation();
    void Shine();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Routine ShineAgainAndAgain();

    float delayBeforeAnimation = 0;
    Ref<ShinySpriteWorld> shinySprite;
    float shineDuration = 0;
    Ref<engine::ParticleSystem> shineSparkleParticles;
    RoutineHandle idleAnimation;
};

}
