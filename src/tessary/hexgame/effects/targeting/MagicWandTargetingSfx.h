#pragma once
#include "tessary/effects/TargetingVfxBase.h"

namespace engine {
class Animator;
class AudioClip;
class LineRenderer;
class Material;
class Sprite;
}
namespace Tessary::Shared {
class AnimationEventTrigger;
}

namespace Tessary::HexGame {

/// A wand appears, is waved, and strikes all cells at once.
class MagicWandTargetingSfx : public TargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;
    void OnDisable() override;
    void PlayEffect(TargetingMove move) override;

private:
    Routine CastSpell(TargetingMove move);
    void ShowBolt(engine::ivec3 cell);
    void HideBolts();

    Ref<SceneObject> magicWand;
    vec3 magicWandLocalOffset{0};
    /// Moves what is below the wand.
    Ref<engine::Animator> animator;
    std::string spellAnim;
    /// Its tip.
    Ref<SceneObject> wandStarCenter;
    Asset<engine::Material> electricBoltMaterial;
    std::vector<Asset<engine::Sprite>> electricBoltSprites;
    /// Seconds for each.
    float spriteShowTime = 0.1f;
    float boltWidth = 0.3f;
    Ref<Shared::AnimationEventTrigger> animationEventTrigger;
    Asset<engine::AudioClip> chargeSfx;
    Asset<engine::AudioClip> zapSfx;

    vec3 initMagicWandScale{1};
    bool isSpellCast = false;
    std::vector<Ref<engine::LineRenderer>> bolts;
};

}
