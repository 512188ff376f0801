#pragma once
#include "tessary/collection/kaps/KapVisualsBase.h"

namespace engine {
class SkeletonRenderer;
class SpriteRenderer;
}

namespace Tessary::Collection {

/// The look of a kap in the world.
class KapVisualsWorld : public KapVisualsBase {
public:
    void SetVisuals(const AnimalData& animal, KapType type, bool setPose) override;
    void ResetVisuals() override;

    void EnableGlow(bool enable) override;
    void SetAnimalVisibilityFraction(float fraction) override;

    /// Hides the animal behind its mask.
    void ResetMaskTransform();
    void ShowMaskTransform(float time, Action callback);

    const Ref<engine::SpriteRenderer>& KapFrame() const { return kapFrame; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    bool HasGlow() const override { return static_cast<bool>(glow); }
    engine::Color GlowColor() const override;
    void OnSetGlowColor(const engine::Color& color) override;
    void SetUniversalFrame(const Asset<engine::Sprite>& customFrame) override;
    void SetColorsFrame(std::span<const TileColorType> colorTypes) override;

private:
    /// Nothing takes their pictures away.
    void CopyToExtraFrames(const engine::SpriteRenderer* frame);

    Ref<engine::SkeletonRenderer> animalSkeletonAnimation;
    Ref<engine::SpriteRenderer> kapFrame;
    Ref<engine::SpriteRenderer> universalKapFrame;
    /// They show whatever frame is shown.
    std::vector<Ref<engine::SpriteRenderer>> extraKapFrames;
    Asset<engine::Material> defaultKapFrameMaterial;
    /// Reveals the animal as it grows.
    Ref<SceneObject> maskTransform;
    Ref<engine::SpriteRenderer> glow;
    Ref<engine::SpriteRenderer> extraGlow;

    Asset<engine::Sprite> initUniversalKapFrame;
};

}
