#include <gmock/gmock.h>

#include "engine/animation/SkeletonGraphic.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/animation/AnimationsManager.h"
#include "tessary/shared/animation/characters/BitterAppleAnimationsController.h"
#include "tessary/shared/animation/characters/EggAnimationsController.h"
#include "tessary/shared/animation/characters/RewardChestAnimationsControllerUI.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Shared {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class CharactersTest : public engine::Stage {
protected:
    CharactersTest() {
        ::Quillory::SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/audio"));
        engine::Instantiate(engine::Templates::Load("frame/animations"));
        engine::Log::KeepLines();
    }

    engine::SkeletonRenderer& Skeleton(const char* rig) {
        auto& skeleton = SceneObject::Create("Skeleton", &root).Add<engine::SkeletonRenderer>();
        skeleton.rig = Asset<engine::SkeletonData>::Load(rig);
        return skeleton;
    }
    std::vector<AudioObject*> SoundsOn(const SceneObject& object) {
        return object.FindAllInChildren<AudioObject>();
    }
    static std::string Playing(engine::AnimatedSkeleton& skeleton, int track) {
        const auto entry = skeleton.Animations().Current(track);
        return entry ? entry->Name() : "";
    }
};

TEST_F(CharactersTest, EveryAnimationOfTheGameExistsForEveryCharacter) {
    const auto& manager = *AnimationsManager::Instance;
    for (const char* rig : {"animals/pompkins", "animals/tinklets", "animals/berrinos", "animals/hopsels"}) {
        const auto animal = manager.GetAnimalAnimationsController({}, Skeleton(rig));
        for (const auto& [number, name] : engine::NamesOf<AnimalAnim>().members)
            EXPECT_TRUE(animal->PlayAnimation(static_cast<AnimalAnim>(number), false)) << rig << " " << name;
        for (const auto& [number, name] : engine::NamesOf<AnimalAnimBundle>().members)
            EXPECT_TRUE(animal->PlayAnimation(static_cast<AnimalAnimBundle>(number), false))
                << rig << " " << name;
    }
    const auto avatar =
        manager.GetAvatarAnimationsController(Tessary::AvatarType::Girl, Skeleton("characters/avatar"));
    for (const auto& [number, name] : engine::NamesOf<AvatarAnim>().members)
        EXPECT_TRUE(avatar->PlayAnimation(static_cast<AvatarAnim>(number), false)) << name;
    EXPECT_EQ(engine::NamesOf<AnimalAnim>().members.back().value, 75);
    EXPECT_EQ(engine::NamesOf<AvatarAnim>().members.back().value, 23);
}

TEST_F(CharactersTest, AnAnimalKeepsOneSoundOnEachTrack) {
    auto& skeleton = Skeleton("animals/pompkins");
    const auto animal = AnimationsManager::Instance->GetAnimalAnimationsController({}, skeleton);
    animal->PlayAnimation(AnimalAnim::Sing_01, true);
    ASSERT_EQ(SoundsOn(skeleton.Object()).size(), 1u);
    AudioObject* sound = SoundsOn(skeleton.Object()).front();

    animal->PlayAnimation(AnimalAnim::Sing_02, true);
    EXPECT_THAT(SoundsOn(skeleton.Object()), testing::ElementsAre(sound));
    animal->PlayAnimation(AnimalAnim::Emotion_Happy, true);
    EXPECT_TRUE(sound->IsPlaying()) << "a silent face doesn't stop the song";

    animal->ResetTrack(AnimationTrack::Movement);
    EXPECT_FALSE(sound->IsPlaying());
    EXPECT_EQ(SoundsOn(skeleton.Object()).size(), 1u);
    animal->PlayAnimation(AnimalAnim::Idle_01, true);
    EXPECT_TRUE(SoundsOn(skeleton.Object()).empty()) << "it went back to the pool";
}

TEST_F(CharactersTest, EachSpeciesCheersInItsOwnVoice) {
    auto& skeleton = Skeleton("animals/pompkins");
    using enum AnimalSpeciesType;
    for (const auto& [species, cheer] : {std::pair{Pompkins, "animals/pompkins-cheer-3"},
                                         {Tinklets, "animals/tinklets-cheer-3"},
                                         {Berrinos, "animals/berrinos-cheer-3"},
                                         {Hopsels, "animals/hopsels-cheer-3"}}) {
        const auto animal = AnimationsManager::Instance->GetAnimalAnimationsController(species, skeleton);
        const auto heard = [&](AnimalAnim anim) {
            animal->PlayAnimation(anim, true);
            return SoundsOn(skeleton.Object()).front()->AudioClip();
        };
        EXPECT_EQ(heard(AnimalAnim::Happy_03), Asset<engine::AudioClip>::Load(cheer)) << cheer;
        EXPECT_EQ(heard(AnimalAnim::Happy_02), Asset<engine::AudioClip>::Load("animals/claps"));
    }
}

TEST_F(CharactersTest, AQueuedAnimationIsHeardWhenItsTurnComes) {
    auto& skeleton = Skeleton("animals/pompkins");
    auto animal = AnimationsManager::Instance->GetAnimalAnimationsController({}, skeleton);
    animal->PlayAnimation(AnimalAnim::JumpMiddle, false);
    animal->AddToPlaySequence(AnimalAnim::Power_01, false, 0);
    const float silence = skeleton.Duration("JumpMiddle");
    RunFor(silence / 2);
    EXPECT_TRUE(SoundsOn(skeleton.Object()).empty());
    RunFor(silence / 2 + 0.1);
    EXPECT_EQ(SoundsOn(skeleton.Object()).size(), 1u);

    animal->AddToPlaySequence(AnimalAnim::Power_02, false, 0);
    animal.reset();
    RunFor(2);
    EXPECT_EQ(Playing(skeleton, 0), "Power_02") << "the skeleton outlives its controller";
}

TEST_F(CharactersTest, TheNumberOfColoursChoosesThePower) {
    EXPECT_EQ(AnimalAnimationsController::GetPowerAnim(1), AnimalAnim::Power_01);
    EXPECT_EQ(AnimalAnimationsController::GetPowerAnim(2), AnimalAnim::Power_02);
    EXPECT_EQ(AnimalAnimationsController::GetPowerAnim(0), AnimalAnim::Power_03);
    EXPECT_EQ(AnimalAnimationsController::GetPowerAnim(5), AnimalAnim::Power_03);
}

TEST_F(CharactersTest, TheAvatarWalksWhereItFaces) {
    auto& skeleton = Skeleton("characters/avatar");
    const auto avatar =
        AnimationsManager::Instance->GetAvatarAnimationsController(Tessary::AvatarType::Boy, skeleton);
    avatar->PlayAnimation(AvatarAnim::WalkLeft, Direction::Right, true);
    EXPECT_EQ(Playing(skeleton, 0), "WalkRight");
    EXPECT_EQ(Playing(skeleton, 1), "Right");

    const auto facing = skeleton.Animations().Current(1);
    avatar->PlayDirectionAnimation(Direction::Right);
    EXPECT_EQ(skeleton.Animations().Current(1), facing) << "it looks there already";
    EXPECT_FALSE(avatar->PlayAnimation(AvatarAnim::Right, Direction::Left, true));
    EXPECT_THAT(engine::Log::TakeLines(),
                Contains(HasSubstr("Trying to play directional animation with a defined direction!")));

    avatar->PlayAnimation(AvatarAnim::Idle_00, Direction::Neutral, true);
    EXPECT_EQ(Playing(skeleton, 1), "");
}

TEST_F(CharactersTest, AnEggCracksThreeTimesAndHatchesOnce) {
    auto& egg = engine::Instantiate(engine::Templates::Load("characters/egg")).Get<EggAnimationsController>();
    auto& skeleton = egg.Object().Get<engine::SkeletonRenderer>();
    const auto picture = Asset<engine::Sprite>::Load("collection/eggs/bo");
    egg.Init(AnimalSpeciesType::Hopsels, picture);
    EXPECT_EQ(skeleton.Bones().CurrentSkin()->name, "round egg_Mod");
    EXPECT_EQ(skeleton.Bones().CurrentSkin()->Find("egg")->attachment.sprite, picture);
    EXPECT_TRUE(egg.IsFirstHatchingStep());

    for (int tap = 1; tap <= 3; ++tap) {
        EXPECT_TRUE(egg.TryHatch());
        EXPECT_FALSE(egg.IsHatchingComplete()) << tap;
        EXPECT_EQ(Playing(skeleton, 0), "Crack");
    }
    EXPECT_FALSE(egg.IsFirstHatchingStep());
    RunFor(1);
    EXPECT_EQ(Playing(skeleton, 0), "Idle");
    EXPECT_TRUE(egg.TryHatch());
    EXPECT_TRUE(egg.IsHatchingComplete());
    EXPECT_FALSE(egg.TryHatch());

    egg.Init(AnimalSpeciesType::Tinklets, picture);
    EXPECT_TRUE(egg.IsFirstHatchingStep());
    EXPECT_EQ(skeleton.Bones().CurrentSkin()->name, "tall egg_Mod");
    EXPECT_FALSE(egg.SetEggSkin("no such skin", "egg", picture));
    EXPECT_EQ(skeleton.Bones().CurrentSkin()->name, "tall egg_Mod");
}

TEST_F(CharactersTest, TheChestCallsWhenItIsOpenAndStaysOpen) {
    auto& chest = engine::Instantiate(engine::Templates::Load("characters/reward-chest"), &root)
                      .Get<RewardChestAnimationsControllerUI>();
    chest.Init();
    chest.PlayIdleAnimation();
    int opened = 0;
    chest.PlayOpenAnimation({&chest, [&] { ++opened; }});
    auto& skeleton = chest.Object().Get<engine::SkeletonGraphic>();
    RunFor(skeleton.Duration("Open") + 0.1);
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(Playing(skeleton, 0), "OpenIdle");

    chest.Hide(0);
    EXPECT_EQ(chest.Object().LocalScale(), vec3(0));
    chest.Show(0.5f);
    RunFor(0.6);
    EXPECT_EQ(chest.Object().LocalScale(), vec3(1));
}

TEST_F(CharactersTest, AnEnemyLooksWhereItActsAndOnlyOneShotsOutlastTheNextAnimation) {
    auto& character = *engine::Templates::Load("hexgame/board/bitter-apple")
                           .FindInChildren<BitterAppleAnimationsController>(true);
    auto& apple = engine::Instantiate(character, &root);
    apple.Init();
    auto& skeleton = *apple.SkeletonAnimation();
    EXPECT_TRUE(apple.PlayAnimation(AppleAnim::SpecialPower, false, Direction::Left));
    EXPECT_EQ(Playing(skeleton, 0), "SpecialPower");
    EXPECT_EQ(Playing(skeleton, 1), "Left");
    apple.PlayAnimation(AppleAnim::Idle, true);
    EXPECT_EQ(Playing(skeleton, 1), "Front");
    EXPECT_EQ(SoundsOn(apple.Object()).size(), 1u);
    for (const auto& [number, name] : engine::NamesOf<AppleAnim>().members)
        EXPECT_TRUE(apple.PlayAnimation(static_cast<AppleAnim>(number), false)) << name;

    auto& stranger = SceneObject::Create("Stranger").Add<BitterAppleAnimationsController>();
    EXPECT_FALSE(stranger.GetAnimation(AppleAnim::Idle2));
    EXPECT_THAT(engine::Log::TakeLines(), Contains(HasSubstr("Animation Idle2 no defined!")));
}

}
}
