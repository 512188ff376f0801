#include "engine/sound/AudioSource.h"

#include "engine/files/Content.h"
#include "engine/objects/routines/Tween.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/HeardSounds.h"
#include "engine/Stage.h"
#include "engine/time/Threads.h"

namespace engine {

namespace {

class Sounds : public Stage {
protected:
    ~Sounds() override {
        AudioListener::SetVolume(1);
        AudioListener::SetPaused(false);
    }

    AudioSource& NewSource(vec3 place = vec3(0)) {
        SceneObject& object = SceneObject::Create("Source", &root);
        object.SetPosition(place);
        auto& source = object.Add<AudioSource>();
        source.SetClip(music);
        return source;
    }

    const Asset<AudioClip> click = Asset<AudioClip>::Load("ui/click");
    const Asset<AudioClip> music = Asset<AudioClip>::Load("music/title");
};

}

TEST_F(Sounds, EndWhenTheirLengthHasPassed) {
    AudioSource& source = NewSource();
    source.SetClip(click);
    bool wasPlaying = true;
    source.Play();
    After(&source, click->Length(), [&] { wasPlaying = source.IsPlaying(); });
    RunFor(click->Length() - 0.02);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_TRUE(wasPlaying);
    RunFor(0.04);
    EXPECT_FALSE(wasPlaying);
    EXPECT_EQ(source.PlaybackTime(), 0);
}

TEST_F(Sounds, KeepTheirTimeWhateverIsHeard) {
    AudioSource& source = NewSource();
    source.isLooping = true;
    source.Play();
    Time::SetScale(0);
    source.isMuted = true;
    RunFor(0.5);
    EXPECT_NEAR(source.PlaybackTime(), 0.5, 1e-4);
    Time::SetScale(1);

    AudioListener::SetPaused(true);
    RunFor(0.5);
    EXPECT_NEAR(source.PlaybackTime(), 0.5, 1e-4);
    EXPECT_TRUE(source.IsPlaying());
    AudioListener::SetPaused(false);

    source.pitch = 2;
    RunFor(0.5);
    EXPECT_NEAR(source.PlaybackTime(), 1.5, 1e-4);
    source.pitch = 1;

    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    source.SetPlaybackTime(1.5f);
    source.Play();
    RunFor(0.5);
    EXPECT_NEAR(source.PlaybackTime(), 2, 1e-4);

    source.SetPlaybackTime(music->Length() - 0.25f);
    RunFor(0.5);
    EXPECT_NEAR(source.PlaybackTime(), 0.25, 1e-4);
    source.Stop();
    EXPECT_EQ(source.PlaybackTime(), 0);
}

TEST_F(Sounds, ReachTheDeviceAtTheirVolume) {
    AudioSource& source = NewSource();
    source.volume = 0.5f;
    source.Play();
    EXPECT_EQ(HeardAfterFrame({0.5f}), std::vector{0.5f});
    AudioListener::SetVolume(0.5f);
    EXPECT_EQ(HeardAfterFrame({0.25f}), std::vector{0.25f});
    AudioListener::SetPaused(true);
    EXPECT_TRUE(HeardAfterFrame({}).empty());
    AudioListener::SetPaused(false);
    EXPECT_EQ(HeardAfterFrame({0.25f}), std::vector{0.25f});

    // A phone tells of it at the start of a frame, which then goes on to its end.
    Post([] { Frame::Pause(true); });
    EXPECT_TRUE(HeardAfterFrame({}).empty());
    EXPECT_TRUE(HeardAfterFrame({}).empty()) << "in another frame before it is away";
    Frame::Pause(false);
    EXPECT_EQ(HeardAfterFrame({0.25f}), std::vector{0.25f});

    source.Object().Destroy();
    RunFrames(1);
    EXPECT_TRUE(HeardAfterFrame({}).empty());
}

TEST_F(Sounds, FadeWithTheDistanceByKeysInAnyOrder) {
    SceneObject::Create("Camera", &root).Add<AudioListener>();
    AudioSource& source = NewSource({0, 0, 12});
    source.isSpatial = true;
    source.SetRolloff(10, 14, {{{.time = 14, .value = 0}, {.time = 10, .value = 1}}});
    source.Play();
    EXPECT_EQ(HeardAfterFrame({0.5f}), std::vector{0.5f});
    source.Object().SetPosition({0, 9, 0});
    EXPECT_EQ(HeardAfterFrame({1}), std::vector{1.0f});
    source.Object().SetPosition({15, 0, 0});
    EXPECT_TRUE(HeardAfterFrame({}).empty());
}

TEST_F(Sounds, GiveWayToLouderOnesWhenThereAreTooMany) {
    AudioSource& quiet = NewSource();
    quiet.volume = 0.25f;
    quiet.Play();
    AudioSource& loud = NewSource();
    std::string error;
    for (std::size_t i = 0; i < Mixer::MaximumVoices; ++i)  // each is a kind of its own
        loud.PlayOneShot(AudioClip::FromFile(ContentFolder() / "sounds/music/title.ogg", error), 0.5f);
    const std::vector<float> loudest(Mixer::MaximumVoices, 0.5f);
    EXPECT_EQ(HeardAfterFrame(loudest), loudest) << error;
    EXPECT_TRUE(quiet.IsPlaying());
    loud.Stop();
    EXPECT_EQ(HeardAfterFrame({0.25f}), std::vector{0.25f});
}

TEST_F(Sounds, OfOneKindOnlyTakeThePlaceOfThoseThatArePastTheirHalf) {
    ASSERT_EQ(Mixer::MaximumAlike, 3);
    const auto play = [this](float volume, float share) -> AudioSource& {
        AudioSource& source = NewSource();
        source.volume = volume;
        source.Play();
        source.SetPlaybackTime(share * music->Length());
        return source;
    };
    play(0.95f, 0.6f);
    play(0.9f, 0.1f);
    AudioSource& second = play(0.85f, 0.2f);
    EXPECT_EQ(HeardAfterFrame({0.95f, 0.9f, 0.85f}), (std::vector{0.95f, 0.9f, 0.85f}));
    play(0.8f, 0);
    EXPECT_EQ(HeardAfterFrame({0.9f, 0.85f, 0.8f}), (std::vector{0.9f, 0.85f, 0.8f}));
    play(1, 0);
    EXPECT_EQ(HeardAfterFrame({0.9f, 0.85f, 0.8f}), (std::vector{0.9f, 0.85f, 0.8f}));
    second.Stop();
    EXPECT_EQ(HeardAfterFrame({0.9f, 0.8f}), (std::vector{0.9f, 0.8f})) << "nothing begins in its middle";
}

TEST_F(Sounds, OfOneKindThatBeginTogetherAreHeardOnce) {
    const auto play = [this](float volume) {
        AudioSource& source = NewSource();
        source.volume = volume;
        source.Play();
    };
    play(0.4f);
    EXPECT_EQ(HeardAfterFrame({0.4f}), std::vector{0.4f});
    play(0.9f);
    EXPECT_EQ(HeardAfterFrame({0.9f}), std::vector{0.9f}) << "a frame apart, and the louder one";
    RunFor(0.1);
    play(0.8f);
    EXPECT_EQ(HeardAfterFrame({0.9f, 0.8f}), (std::vector{0.9f, 0.8f}));
}

TEST_F(Sounds, ThatGoRoundTogetherAreHeardOnceAndTakeTurns) {
    const auto play = [this](float volume, float time) -> AudioSource& {
        AudioSource& source = NewSource();
        source.volume = volume;
        source.isLooping = true;
        source.Play();
        source.SetPlaybackTime(time);
        return source;
    };
    play(0.4f, music->Length() - 0.05f);
    EXPECT_EQ(HeardAfterFrame({0.4f}), std::vector{0.4f});
    AudioSource& louder = play(0.9f, 0);  // a little ahead, in its next round
    EXPECT_EQ(HeardAfterFrame({0.9f}), std::vector{0.9f});
    louder.Stop();
    EXPECT_EQ(HeardAfterFrame({0.4f}), std::vector{0.4f});
}

TEST_F(Sounds, AtAPlaceOutliveTheirCallerAndLeaveNothingBehind) {
    AudioSource::PlayAt(click, {1, 2, 3}, 0.5f);
    root.DestroyNow();
    EXPECT_EQ(HeardAfterFrame({0.5f}), std::vector{0.5f});
    RunFor(click->Length() + 0.2);
    EXPECT_FALSE(Scenes::FindObject("Sound"));
}

}
