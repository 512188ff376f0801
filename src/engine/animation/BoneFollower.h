#pragma once
#include "engine/animation/AnimatedSkeleton.h"
#include "engine/objects/Component.h"

namespace engine {

enum class BoneFollowerMode {
    Follow,   ///< the object goes where the bone is
    Override  ///< the bone goes where the object is
};

/// Ties its object to a bone of a skeleton, wherever in the scene each of them hangs.
class BoneFollower : public Component {
public:
    BoneFollowerMode mode = BoneFollowerMode::Follow;
    /// Whether the object also turns with the bone.
    bool turns = true;

    /// Takes its place at once. Without a skeleton, or for a bone that it doesn't have, the object stands
    /// still.
    void Follow(AnimatedSkeleton* newSkeleton, std::string newBone);
    void StopFollowing() { Follow(nullptr, ""); }

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct FollowerStep;
    void TakeBone();
    void TakePlace();
    void LetGo();

    Ref<AnimatedSkeleton> skeleton;
    std::string bone;
    /// The bone that it holds, -1 for none.
    int held = -1;
};

}
