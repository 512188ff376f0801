#include "tessary/dollhouse/animals/TemporaryAnimalEffect.h"

#include "engine/animation/BoneFollower.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"

namespace Tessary::Dollhouse {

void TemporaryAnimalEffect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("boneFollower", boneFollower);
}

void TemporaryAnimalEffect::FollowAnimal(DollhouseAnimal& animal, const std::string& boneToFollow) {
    Object().SetParent(&animal.Object());
    boneFollower->Follow(&animal.SkeletonAnimation(), boneToFollow);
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
