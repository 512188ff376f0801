#pragma once
#include "tessary/shared/animation/AnimationReference.h"
#include "tessary/shared/world/AvatarType.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Shared {

// clang-format off
/// What the boy and the girl can do. `assets/rigs/README.md` describes each of them.
enum class AvatarAnim {
    Left, Right, Emotion_Happy, Emotion_Neutral, Emotion_Surprise, Idle_00, Idle_01, Idle_02, Idle_03,
    Idle_04, JumpFixed, JumpMiddle, JumpStartEnd, WalkLeft, WalkRight, Reaction_Catch_01,
    Reaction_Disapprove_01, Reaction_Happy_00, Reaction_Happy_01, Reaction_Happy_02, Reaction_Happy_03,
    Reaction_Sad_01, Reaction_Catch_Start, Reaction_Catch_End
};
// clang-format on

enum class AvatarAnimBundle { Idle, Happy };

struct AvatarSfx {
    Tessary::AvatarType avatarType = Tessary::AvatarType::Undefined;
    std::vector<Asset<engine::AudioClip>> sfxList;

    void Fields(engine::FieldVisitor& field);
};

class AvatarAnimationReference : public SpineAnimationReference<AvatarAnim> {
public:
    /// Empty for one who says nothing here.
    std::span<const Asset<engine::AudioClip>> SfxOf(Tessary::AvatarType avatarType) const;

    void Fields(engine::FieldVisitor& field);

private:
    std::vector<AvatarSfx> sfxList;
};

using AvatarAnimationBundle = AnimationBundleBase<AvatarAnim, AvatarAnimBundle>;

extern template class AnimationsData<AvatarAnim, AvatarAnimBundle, AvatarAnimationReference>;
class AvatarAnimationsData : public AnimationsData<AvatarAnim, AvatarAnimBundle, AvatarAnimationReference> {};

}
