#pragma once
#include "tessary/shared/animation/AnimationReference.h"
#include "tessary/shared/world/AnimalSpeciesType.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Shared {

// clang-format off
/// What every animal can do. `assets/rigs/README.md` describes each of them.
enum class AnimalAnim {
    Left, Right, LeftSit, RightSit, IdleFixed_01, IdleFixed_02, Idle_01, Idle_02, IdleSit_01, IdleSit_02,
    IdleSit_03, JumpFixed, JumpStartEnd, JumpMiddle, WalkLeft, WalkRight, RunLeft, RunRight, Power_01,
    Power_02, Power_03, Happy_01, Happy_02, Happy_03, Stuck, LeftArmUp, MessAround, MopClean, TouchLower,
    TouchMiddle, TouchUpper, Excercise_01, Excercise_02, Excercise_03, Excercise_04, FoodEat,
    Emotion_Neutral, Emotion_Panting, Emotion_Surprise, Sing_01, Sing_02, Sing_03, Emotion_Sing_01,
    Emotion_Sing_02, Emotion_Sing_03, CandyEat, SurfRight_01, SurfRight_02, SurfRight_03, Dance_00,
    Dance_01, Dance_02, Dance_03, Emotion_Happy, Pose_01, Pose_02, Pose_03, Pose_04, Pose_05, Pose_06,
    Idle_Crouch_01, IdleSit_04, Idle_03, Idle_04, Idle_05, Idle_06, Idle_07, Idle_08, Idle_09, Idle_10,
    KickLeft, KickRight, Drink_01, TastyFixedLeft_01, TastyFixedRight_01, ScaredRight
};
// clang-format on

enum class AnimalAnimBundle { Idle, IdleSitting, Happy, Singing, SingingEmotion, Surfing, Pose };

struct SpeciesSfx {
    AnimalSpeciesType species{};
    std::vector<Asset<engine::AudioClip>> sfxList;

    void Fields(engine::FieldVisitor& field);
};

class AnimalAnimationReference : public SpineAnimationReference<AnimalAnim> {
public:
    /// What the species says in its own voice; without that, what is heard of every animal.
    std::span<const Asset<engine::AudioClip>> SfxOf(AnimalSpeciesType species) const;

    void Fields(engine::FieldVisitor& field);

private:
    std::vector<Asset<engine::AudioClip>> sfx;
    std::vector<SpeciesSfx> voices;
};

using AnimalAnimationBundle = AnimationBundleBase<AnimalAnim, AnimalAnimBundle>;

extern template class AnimationsData<AnimalAnim, AnimalAnimBundle, AnimalAnimationReference>;
class AnimalAnimationsData : public AnimationsData<AnimalAnim, AnimalAnimBundle, AnimalAnimationReference> {};

/// A run of animations for authored data.
struct AnimalAnimSequence {
    AnimalAnim anim{};
    int repeatCount = 1;

    void Fields(engine::FieldVisitor& field);
};
struct AnimalAnimSequenceList {
    /// Seconds.
    float delay = 0;
    std::vector<AnimalAnimSequence> sequenceList;

    void Fields(engine::FieldVisitor& field);
};

}
