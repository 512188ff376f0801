#pragma once
#include "tessary/Tessary.h"

namespace engine {
class BoneFollower;
class SkeletonRenderer;
}

namespace Tessary::Dollhouse {

/// Something that an item leaves on an animal for a while: foam, a flower, a spell. It goes with its animal,
/// and when that is switched off it is gone.
class TemporaryAnimalEffect : public Component {
public:
    /// Hangs it below the animal, at one of its bones.
    void FollowAnimal(SceneObject& animal, engine::SkeletonRenderer& body, const std::string& boneToFollow);
    void PlayEffect(Action onEffectApplied = {}) { PlayEffectAnimation(std::move(onEffectApplied)); }
    /// It stops by itself after so many seconds.
    void SetDestroyTimer(float time) { destroyTimer = time; }
    bool IsTimed() const { return destroyTimer > 0; }
    /// Destroys it when it has disappeared. Harmless when it does already.
    void StopEffect();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

    virtual void PlayEffectAnimation(Action onEffectApplied) = 0;
    /// From whatever step the appearing has reached.
    virtual void StopEffectAnimation(Action onEffectStopped) = 0;

private:
    Ref<engine::BoneFollower> boneFollower;
    float destroyTimer = 0;
    bool isStopping = false;
};

}
