#include "engine/animation/BoneFollower.h"

#include "engine/animation/Roster.h"
#include "engine/authored/Fields.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

const Registered<BoneFollower> registered{"BoneFollower"};

Roster<BoneFollower>& Running() {
    static auto* roster = new Roster<BoneFollower>;
    return *roster;
}

}

struct FollowerStep {
    /// Bones that are led, then skeletons, then what follows them: all of it shows in this frame.
    static void Run() {
        Running().ForEach([](BoneFollower& follower) { follower.TakeBone(); });
        AnimatedSkeleton::PoseChanged();
        Running().ForEach([](BoneFollower& follower) { follower.TakePlace(); });
    }
};

namespace {
const AtStep step{Step::Followers, &FollowerStep::Run};
}

void BoneFollower::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("skeleton", skeleton);
    field("bone", bone);
    field("mode", mode);
    field("turns", turns);
}

void BoneFollower::Follow(AnimatedSkeleton* newSkeleton, std::string newBone) {
    LetGo();
    skeleton = newSkeleton;
    bone = std::move(newBone);
    if (newSkeleton && newSkeleton->FindBone(bone) < 0)
        Log::Error(Object().Path() + ": there is no bone \"" + bone + "\" to follow");
    TakePlace();
}

void BoneFollower::OnEnable() {
    Running().Join(*this);
    TakePlace();
}

void BoneFollower::OnDisable() {
    Running().Leave(*this);
    LetGo();
}

void BoneFollower::TakeBone() {
    if (mode != BoneFollowerMode::Override) return LetGo();
    if (!skeleton) return;
    held = skeleton->FindBone(bone);
    if (held >= 0) skeleton->HoldBone(held, Object().Position());
}

void BoneFollower::TakePlace() {
    if (mode != BoneFollowerMode::Follow || !skeleton) return;
    const int followed = skeleton->FindBone(bone);
    if (followed < 0) return;
    Object().SetPosition(skeleton->BonePosition(followed));
    if (turns)
        Object().SetRotation(skeleton->Host().Rotation() *
                             FromAngles({0, 0, skeleton->BoneDegrees(followed)}));
}

void BoneFollower::LetGo() {
    if (held >= 0 && skeleton) skeleton->ReleaseBone(held);
    held = -1;
}

}
