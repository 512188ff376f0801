#pragma once
#include "engine/time/Tween.h"
#include "tessary/shared/ui/buttons/IHintObject.h"
#include "tessary/Tessary.h"

namespace engine {
class Camera;
class Image;
class Material;
class Sprite;
class SpriteMask;
class SpriteRenderer;
}
namespace Tessary::Shared::UI {
class ButtonBase;
enum class HintDelayAction;
class HintHand;
}

namespace Tessary::Dollhouse {

/// What a tutorial shows with: a hand that points, and an overlay that darkens everything but what the lesson
/// is about.
class TutorialControllerBase : public Component {
public:
    static constexpr float SHOW_TIME = 0.5f;
    static constexpr float HIDE_TIME = 0.25f;

    // --- the hand --------------------------------------------------------------------------------
    void HideHintHand(bool instant);

    // --- the overlay -----------------------------------------------------------------------------
    /// Does nothing while it is shown.
    void ShowOverlay(float time = SHOW_TIME);
    void HideOverlay(float time = HIDE_TIME);
    /// The same, and wait for it.
    Routine OverlayAppears(float time = SHOW_TIME);
    Routine OverlayHides(float time = HIDE_TIME);

    // --- elements of the interface that are darkened with it -------------------------------------
    /// Covers the element with a dark copy of its picture. Nothing for an element without one.
    engine::Image* AddUIOverlay(SceneObject& element, float time);
    void RemoveUIOverlay(engine::Image& copy, float time);
    /// A covered button takes no taps.
    engine::Image* AddButtonOverlay(Shared::UI::ButtonBase& button, float time);
    void RemoveButtonOverlay(Shared::UI::ButtonBase& button, engine::Image& copy, float time);

    // --- holes in it -----------------------------------------------------------------------------
    engine::SpriteMask& CreateSpriteMask(vec3 position, vec2 size);
    /// In the shape of what the object shows; nothing when it shows no sprite.
    engine::SpriteMask* TryCreateSpriteMask(SceneObject& shown);
    /// The hole goes where the object goes, until it is removed. It is not destroyed then.
    void AddMaskToUpdate(SceneObject& followed, engine::SpriteMask& mask);
    void RemoveMask(engine::SpriteMask& mask);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

    /// Taps on it until the hand is hidden. `delay` is the time between two showings.
    void PointAt(const Shared::UI::HintPosSettings& target, Ref<engine::Camera> camera, bool withPoof,
                 Shared::UI::HintDelayAction delayAction, float delay);

private:
    struct Follower {
        Ref<SceneObject> mask;
        Ref<SceneObject> followed;
    };

    void AnimateOverlayAlpha(float target, float time, Action onEnd);
    /// A share of its authored strength.
    void SetOverlayAlpha(float value);
    static void SetUIOverlayAlpha(engine::Image& copy, float value);
    static void UpdateMask(const SceneObject& followed, SceneObject& mask);

    Ref<Shared::UI::HintHand> hintHand;
    Ref<engine::SpriteRenderer> backgroundOverlay;
    Asset<engine::Material> overlayMaterial;
    Asset<engine::Sprite> rectangleMask;

    engine::Color initBgOverlayColor;
    float overlayAlphaValue = 0;
    engine::TweenSlot fading;
    std::vector<Ref<engine::Image>> overlayImages;
    std::vector<Follower> followers;
};

}
