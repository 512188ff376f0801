#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/dollhouse/items/easel/EaselPaintSpot.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"

namespace Tessary::Dollhouse {

class DollhousePaintBucket;

/// How animals reach a height of the canvas.
struct AnimalJumpAnim {
    EaselPaintHeightLevel heightLevel = EaselPaintHeightLevel::Lower;
    Shared::AnimalAnim anim = Shared::AnimalAnim::TouchLower;
    /// Where its paw touches, from its feet.
    vec3 pawPos{0};

    void Fields(engine::FieldVisitor& field);
};

/// Its guest leaves prints on the canvas. Who finds a full one wipes it.
class DollhouseEasel : public DollhouseItemBase {
public:
    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    EaselPaintSpot* TryGetRandomAvailablePaintSpot() const;
    Routine Paint(Ref<DollhouseAnimal> animal, Ref<EaselPaintSpot> spot, AnimalJumpAnim jump);
    Routine Clean(Ref<DollhouseAnimal> animal);

    std::vector<Ref<EaselPaintSpot>> paintSpots;
    std::vector<Asset<engine::Sprite>> pawPaintSprites;
    std::vector<Asset<engine::Sprite>> splashPaintSprites;
    Ref<DollhousePaintBucket> paintBucket;
    /// Nobody paints where no jump leads.
    std::vector<AnimalJumpAnim> jumpAnimations;
    std::vector<Asset<engine::AudioClip>> paintSplashSFX;
    Asset<engine::AudioClip> mopSFX;
    /// Foam, while somebody wipes.
    Ref<engine::ParticleSystem> mopParticles;
    float sfxVolume = 1;

    engine::TweenSlot leaping;
};

}
