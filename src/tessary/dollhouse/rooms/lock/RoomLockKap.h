#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class SpriteRenderer;
}
namespace Tessary::Collection {
class KapVisualsBase;
}

namespace Tessary::Dollhouse {

/// A place on a closed room, for one of the animals that open it.
class RoomLockKap : public Component {
public:
    float ScaleMultiplier() const { return shownScaleMultiplier; }

    void Show(float time);
    /// Without time it is gone at once.
    void Hide(float time);
    void SetAsLocked();
    void SetAsUnlocked(const std::string& animalKey);
    void PlayPoofParticles(bool quick) const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    float shownScaleMultiplier = 1;
    Ref<Collection::KapVisualsBase> kapVisuals;
    // Those of an empty place.
    Ref<engine::SpriteRenderer> questionMark;
    Ref<engine::SpriteRenderer> lockedFrame;
    Ref<SceneObject> poofParticlesPrefab;
    Ref<SceneObject> longerPoofParticlesPrefab;

    engine::TweenSlot scaleTweenId;
};

}
