#pragma once
#include "tessary/shared/ui/buttons/IHintObject.h"
#include "tessary/shared/ui/hints/LessonStage.h"

namespace engine {
class Camera;
class Image;
class Material;
class Sprite;
class SpriteMask;
}
namespace Tessary::Shared::UI {
class ButtonBase;
struct HintPace;
}

namespace Tessary::Dollhouse {

/// A stage for lessons in the house, whose overlay covers elements of the interface, too, and has holes.
class TutorialControllerBase : public Shared::UI::LessonStage {
public:
    void HideHintHand(bool instant);

    /// As `ShowOverlay` and `HideOverlay`, and wait for it.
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
    /// A share of its authored strength.
    void SetOverlayAlpha(float value) override;

    /// Taps on it until the hand is hidden.
    void PointAt(const Shared::UI::HintPosSettings& target, Ref<engine::Camera> camera, bool withPoof,
                 const Shared::UI::HintPace& pace);

private:
    struct Follower {
        Ref<SceneObject> mask;
        Ref<SceneObject> followed;
    };

    static void SetUIOverlayAlpha(engine::Image& copy, float value);
    static void UpdateMask(const SceneObject& followed, SceneObject& mask);

    Asset<engine::Material> overlayMaterial;
    Asset<engine::Sprite> rectangleMask;

    engine::Color initBgOverlayColor;
    std::vector<Ref<engine::Image>> overlayImages;
    std::vector<Follower> followers;
};

}
