#pragma once
#include <memory>
#include <string>

#include "tessary/collection/kaps/KapVisualsBase.h"

namespace engine {
class Image;
class SkeletonGraphic;
}
namespace Tessary::Shared {
class AnimalAnimationsController;
}

namespace Tessary::Collection {

/// The look of a kap on a canvas.
class KapVisualsUI : public KapVisualsBase {
public:
    void SetVisuals(const AnimalData& animal, KapType type, bool setPose) override;
    /// Of the animal that was set.
    void SetType(KapType type);
    void ResetVisuals() override;

    void PlayIdleAnimation();
    /// Once, then it idles on. Only for a kap whose animal moves.
    void PlayHappyAnimation();
    void SetPose();
    void SetAnimalVisibilityFraction(float fraction) override;

    // While a tutorial explains the colours.
    void SetHighlightMaterial(const Asset<engine::Material>& material);
    void EnableHighlight(bool enable);
    void SetHighlightAlpha(float alpha);

    SceneObject& KapFrameRect() const;
    const Ref<engine::Image>& EggImage() const { return eggImage; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    bool HasGlow() const override { return static_cast<bool>(glow); }
    engine::Color GlowColor() const override;
    void OnSetGlowColor(const engine::Color& color) override;
    void SetUniversalFrame(const Asset<engine::Sprite>& customFrame) override;
    void SetColorsFrame(std::span<const TileColorType> colorTypes) override;

private:
    void CopyToExtraFrames(const engine::Image& frame);
    void ShowAnimal();

    Ref<engine::SkeletonGraphic> animalSkeletonGraphic;
    /// Otherwise the animal keeps still.
    bool animateSkeleton = false;
    Ref<engine::Image> eggImage;
    Ref<engine::Image> glow;
    Ref<engine::Image> kapFrameImage;
    Ref<engine::Image> universalKapFrameImage;
    /// Parts that lie before the animal. They show whatever frame is shown.
    std::vector<Ref<engine::Image>> extraKapFrames;

    Asset<engine::Sprite> initUniversalKapFrame;
    std::string animalKey;
    std::string animalSkinName;
    bool setPose = false;
    std::shared_ptr<Shared::AnimalAnimationsController> animController;
};

}
