#pragma once
#include <span>
#include <vector>

#include "engine/objects/routines/Tween.h"
#include "tessary/collection/AnimalData.h"

namespace engine {
class Material;
class Sprite;
}

namespace Tessary::Collection {

class KapColorIcon;
class KapVisualsController;

/// What looks out of a kap: the animal, its egg, or nobody.
enum class KapType { Adult, Egg, None };

/// How an animal sits in its kap.
struct OffsetAndScale {
    vec3 offset{0};
    /// The height of the egg.
    float eggOffsetY = 0;
    float scale = 1;

    void Fields(engine::FieldVisitor& field);
};
struct AnimalOffsetAndScale : OffsetAndScale {
    AnimalSpeciesType species = AnimalSpeciesType::Pompkins;

    void Fields(engine::FieldVisitor& field);
};

/// The look of a kap, the round capsule that stands for an animal: a frame in the colours that the animal
/// hits, up to three signs with their icons, the animal itself, and a glow.
class KapVisualsBase : public Component {
public:
    /// `setPose` makes an animal that does not move take a random pose.
    virtual void SetVisuals(const AnimalData& animal, KapType type, bool setPose);
    /// An empty kap.
    virtual void ResetVisuals() = 0;

    // It glows only when asked to. A kap without a glow ignores these and never calls back.
    void ShowGlow(float time, float delay = 0);
    void HideGlow(float time, float delay = 0, Action callback = {});
    /// A share of the glow's own alpha.
    void SetGlowAlpha(float alpha);
    virtual void EnableGlow(bool) {}

    void FadeInAnimal(float time);
    virtual void SetAnimalVisibilityFraction(float fraction) = 0;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

    virtual bool HasGlow() const = 0;
    virtual engine::Color GlowColor() const = 0;
    virtual void OnSetGlowColor(const engine::Color& color) = 0;

    /// `customFrame` may be nothing.
    virtual void SetUniversalFrame(const Asset<engine::Sprite>& customFrame) = 0;
    virtual void SetColorsFrame(std::span<const TileColorType> colorTypes) = 0;
    void SetUniversalColorIcon();
    /// Outside a themed level the signs keep what they showed.
    void SetColorIcons(std::span<const TileColorType> colorTypes);

    const OffsetAndScale& PlacementOf(AnimalSpeciesType species) const;
    std::vector<Ref<KapColorIcon>> ColorIcons() const;
    static KapVisualsController& Controller();

private:
    void FadeGlow(float from, float to, float time, float delay, Action callback);
    void ShowColor(KapColorIcon* slot, TileColorType color) const;

    OffsetAndScale defaultAnimalOffsetAndScale;
    std::vector<AnimalOffsetAndScale> animalOffsetsAndScales;
    // Any of them may be missing.
    Ref<KapColorIcon> centerColorIcon;
    Ref<KapColorIcon> leftColorIcon;
    Ref<KapColorIcon> rightColorIcon;

    engine::Color initGlowColor;
    engine::TweenSlot glowTweenId;
};

}
