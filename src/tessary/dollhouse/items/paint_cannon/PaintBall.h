#pragma once
#include "engine/maths/Curve.h"
#include "tessary/dollhouse/items/paint_cannon/ShotZones.h"

namespace engine {
class Animator;
class AudioClip;
class SortingGroup;
class SpriteRenderer;
}
namespace Tessary::Shared::UI {
class DepthScaler;
}

namespace Tessary::Dollhouse {

/// How a ball of paint gets to where it belongs.
struct PaintShot {
    vec3 target{0};
    CannonZoneType zoneType = CannonZoneType::Floor;
    /// For the end of the flight, and from then on.
    int sortingOrder = 0;
    /// Seconds.
    float time = 1;
    float height = 0;
    /// The height over the share of the flight.
    engine::Curve curve;
};

/// Flies, splats, stays for a while and disappears: into the floor, or down the wall. Whatever becomes of the
/// cannon, it goes its way.
class PaintBall : public Component {
public:
    void SetColor(const engine::Color& color);
    void SetSortingOrder(int order);
    void Fly(PaintShot shot) { Run(Live(std::move(shot))); }
    bool IsSplat() const { return isSplat; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;

private:
    Routine Live(PaintShot shot);
    /// The side on which it flies ahead.
    void UpdateRotation(vec3 movement);
    void PlaySplatAnimation(CannonZoneType type);
    float ActiveTime() const;
    /// Gives its length in seconds.
    float PlayDisappearAnimation(CannonZoneType type);

    /// For the flight.
    Ref<Shared::UI::DepthScaler> depthScaler;
    Ref<engine::SpriteRenderer> spriteRenderer;
    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::Animator> animator;
    std::string splatAnimation;
    float splatScale = 1;
    std::string dripAnimation;
    float dripScale = 1;
    std::string absorbAnimation;
    float absorbScale = 1;
    /// Seconds, and by how many percent they vary.
    float activeTimeBase = 5;
    float activeTimeRandomRange = 0;
    std::vector<Asset<engine::AudioClip>> paintSplatSFX;
    Asset<engine::AudioClip> disappearSfx;

    bool isSplat = false;
};

}
