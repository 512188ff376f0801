#include "engine/sound/AudioClip.h"

#include <gmock/gmock.h>
#include <sndfile.h>
#include <unistd.h>

#include <fstream>

#include "engine/files/Content.h"
#include "engine/log/Log.h"

namespace engine {

namespace {

/// A sound that counts its samples, so that every one can be told from the others.
class AudioClips : public testing::Test {
protected:
    ~AudioClips() override { std::filesystem::remove(file); }

    std::shared_ptr<AudioClip> Counting(int frames) {
        SF_INFO info{.samplerate = 8000, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
        SNDFILE* sound = sf_open(file.c_str(), SFM_WRITE, &info);
        for (int i = 0; i < frames; ++i) {
            const auto sample = static_cast<short>(i % 30000);
            sf_write_short(sound, &sample, 1);
        }
        sf_close(sound);
        std::string error;
        return AudioClip::FromFile(file, error);
    }

    const std::filesystem::path file =
        std::filesystem::temp_directory_path() / ("clip-" + std::to_string(getpid()) + ".wav");
};

}

TEST_F(AudioClips, LoopWithoutAGap) {
    for (const int frames : {800, 88000}) {  // an effect and a piece of music
        const auto clip = Counting(frames);
        ASSERT_TRUE(clip);
        EXPECT_FLOAT_EQ(clip->Length(), static_cast<float>(frames) / 8000);
        const auto reader = clip->Open((frames - 5) / 8000.0, true);
        std::vector<float> samples(static_cast<std::size_t>(frames) * 2);
        ASSERT_EQ(reader->Read(samples), samples.size());
        for (std::size_t i = 0; i < samples.size(); ++i) {
            const int expected = (frames - 5 + static_cast<int>(i)) % frames % 30000;
            ASSERT_EQ(std::lround(samples[i] * 32768), expected) << "sample " << i << " of " << frames;
        }
    }
}

TEST_F(AudioClips, EndWhenTheyDoNotLoop) {
    const auto clip = Counting(800);
    std::vector<float> samples(1000);
    EXPECT_EQ(clip->Open(0.05, false)->Read(samples), 400u);
    EXPECT_EQ(clip->Open(5, false)->Read(samples), 0u);
}

TEST_F(AudioClips, OfTheGameAreAsLongAsTheirFiles) {
    for (const std::string name : {"ui/click.flac", "music/title.ogg"}) {
        std::string error;
        const auto written = AudioClip::FromFile(ContentFolder() / "sounds" / name, error);
        std::filesystem::copy_file(ContentFolder() / "sounds" / name, file,
                                   std::filesystem::copy_options::overwrite_existing);
        const auto opened = AudioClip::FromFile(file, error);
        ASSERT_TRUE(written && opened) << error;
        EXPECT_EQ(written->Length(), opened->Length()) << name;
        EXPECT_EQ(written->Channels(), opened->Channels()) << name;
        EXPECT_EQ(written->Rate(), opened->Rate()) << name;
    }
}

TEST_F(AudioClips, ThatAreMissingOrDamagedAreSilentAndLoggedOnce) {
    std::vector<std::string> log;
    const HandlerToken token =
        Log::OnMessage.Add(Forever, [&](const LogMessage& message) { log.push_back(message.text); });
    const auto missing = Asset<AudioClip>::Load("ui/no-such-click");
    Log::OnMessage.Remove(token);
    ASSERT_TRUE(missing);
    EXPECT_GT(missing->Length(), 0);
    ASSERT_EQ(log.size(), 1u);
    EXPECT_THAT(log[0], testing::HasSubstr("ui/no-such-click"));

    std::ofstream(file) << "RIFF, but no sound";
    std::string error;
    EXPECT_FALSE(AudioClip::FromFile(file, error));
    EXPECT_FALSE(error.empty());
}

}
