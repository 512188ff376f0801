#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"

#include "engine/animation/BoneFollower.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/time/Time.h"

namespace Tessary::Dollhouse {

void TemporaryAnimalEffect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("boneFollower", boneFollower);
}

void TemporaryAnimalEffect::FollowAnimal(SceneObject& animal, engine::SkeletonRenderer& body,
                                         const std::string& boneToFollow) {
    Object().SetParent(&animal);
    boneFollower->Follow(&body, boneToFollow);
}

void TemporaryAnimalEffect::OnUpdate() {
    if (destroyTimer <= 0) return;
    destroyTimer -= engine::Time::Delta();
    if (destroyTimer <= 0) StopEffect();
}

void TemporaryAnimalEffect::StopEffect() {
    if (std::exchange(isStopping, true)) return;
    destroyTimer = 0;
    StopEffectAnimation({this, [this] {
                             boneFollower->StopFollowing();
                             Object().Destroy();
                         }});
}

void TemporaryAnimalEffect::OnDisable() {
    Object().Destroy();
}

}
