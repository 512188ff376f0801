#include "tessary/shared/audio/AudioController.h"

#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/Stage.h"
#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/audio/AudioObject.h"
#include "tessary/shared/audio/LivelyPlace.h"
#include "tessary/shared/touch/TouchedThings.h"

using Quillory::IndicatorManager;
using Quillory::IndicatorType;

namespace Tessary::Shared {
namespace {

class AudioTest : public engine::Stage {
protected:
    AudioTest() {
        ::Quillory::SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/audio"));
    }
    static AudioController::Clip Load(const char* name) { return AudioController::Clip::Load(name); }

    AudioController::Clip click = Load("ui/click");
};

TEST_F(AudioTest, ASoundGoesBackToThePoolWithItsClipAndIsTakenAgain) {
    AudioObject* first = AudioController::PlaySound(click);
    AudioObject* second = AudioController::PlaySound(click, {.returnToPoolAfter = false});
    EXPECT_NE(first, second);
    RunFor(1);
    EXPECT_EQ(AudioController::PlaySound(click), first);
}

TEST_F(AudioTest, AnObjectReturnedEarlyIsNotTakenFromWhoeverReusesIt) {
    AudioObject* first = AudioController::PlaySound(click);
    first->StopAndReturnToPool(0);
    AudioObject* again = AudioController::PlaySound(Load("music/title"), {.loop = true});
    ASSERT_EQ(again, first);
    RunFor(1);
    EXPECT_TRUE(again->IsPlaying());
    EXPECT_NE(AudioController::PlaySound(click), first);
}

TEST_F(AudioTest, ReturnsEvenWhenWhatItStandsOnWasSwitchedOff) {
    AudioObject* first = AudioController::PlaySoundOnObject(click, &root, {.spatial = true});
    root.SetActive(false);
    RunFor(1);
    EXPECT_EQ(AudioController::PlaySound(click), first);
    EXPECT_TRUE(first->IsPlaying());
}

TEST_F(AudioTest, SwitchesMuteWhatPlaysAndWhatComesAndAreSaved) {
    AudioObject* loop = AudioController::PlaySound(Load("music/level"), {.loop = true});
    auto& controller = *AudioController::Instance;
    controller.SetSoundsEnabled(false);
    EXPECT_TRUE(loop->Object().Get<engine::AudioSource>().isMuted);
    EXPECT_TRUE(AudioController::PlaySound(click)->Object().Get<engine::AudioSource>().isMuted);
    EXPECT_EQ(::Quillory::SavedData::GetInt("sounds_enabled", 1), 0);
    controller.ToggleMusic(false);
    AudioController::PlayBackgroundMusic(Load("music/title"), false);
    EXPECT_TRUE(controller.Object().Get<engine::AudioSource>().isMuted);
}

TEST_F(AudioTest, ThePlayersSettingsSwitchItNowAndInTheNextRun) {
    RunFrames(1);
    const auto& music = AudioController::Instance->Object().Get<engine::AudioSource>();
    for (const auto type : {IndicatorType::Music, IndicatorType::Sounds})
        IndicatorManager::GetController(type).SetValue(false);
    EXPECT_TRUE(music.isMuted);
    EXPECT_FALSE(AudioController::SoundsEnabled());

    AudioController::Instance->Object().DestroyNow();
    const SceneObject& next = engine::Instantiate(engine::Templates::Load("frame/audio"));
    EXPECT_TRUE(next.Get<engine::AudioSource>().isMuted);
    EXPECT_FALSE(AudioController::SoundsEnabled());
}

TEST_F(AudioTest, MusicGoesOnWhenItIsAskedForAgain) {
    auto& music = AudioController::Instance->Object().Get<engine::AudioSource>();
    AudioController::PlayBackgroundMusic(Load("music/title"), false);
    RunFor(2);
    AudioController::PlayBackgroundMusic(Load("music/title"), false);
    EXPECT_NEAR(music.PlaybackTime(), 2, 0.1);
    AudioController::PlayBackgroundMusic(Load("music/level"), true);
    EXPECT_NEAR(music.PlaybackTime(), 2, 0.1);
    AudioController::PlayBackgroundMusic(Load("music/title"), false);
    EXPECT_NEAR(music.PlaybackTime(), 0, 0.1);
}

TEST_F(AudioTest, InALivelyPlaceOnlyWhatAFingerCausedIsLoud) {
    SceneObject& house = SceneObject::Create("House", &root);
    house.Add<LivelyPlace>();
    const auto volumeOf = [&](SceneObject& thing) {
        const auto* sound = AudioController::PlaySoundOnObject(click, &thing, {.spatial = true});
        return sound->Object().Get<engine::AudioSource>().volume;
    };
    SceneObject& animal = SceneObject::Create("Animal", &house);
    SceneObject& other = SceneObject::Create("Other", &house);
    EXPECT_LT(volumeOf(other), 0.5f);
    TouchedThings::Touch(animal);
    EXPECT_EQ(volumeOf(SceneObject::Create("Paw", &animal)), 1);
    EXPECT_EQ(volumeOf(other), 0) << "too many at once";
    RunFor(TouchedThings::MEMORY + 1);
    EXPECT_LT(volumeOf(animal), 0.5f);
    EXPECT_EQ(volumeOf(root), 1);
}

}
}
