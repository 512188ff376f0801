#include <gmock/gmock.h>
#include <sndfile.h>
#include <sys/wait.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <future>
#include <iterator>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Quoted.h"

namespace fs = std::filesystem;
using testing::HasSubstr;

namespace {

struct Recording {
    SF_INFO info{};
    std::vector<float> samples;
    double Seconds() const { return static_cast<double>(info.frames) / info.samplerate; }
    float Peak(double from, double to) const {
        float peak = 0;
        const auto at = [&](double time) {
            return static_cast<std::size_t>(time * info.samplerate) * info.channels;
        };
        for (std::size_t i = at(from); i < std::min(at(to), samples.size()); i++) {
            peak = std::max(peak, std::abs(samples[i]));
        }
        return peak;
    }
    /// Of the loudest tenth of a second, in dBFS.
    double Loudness() const {
        const auto tenth = static_cast<std::size_t>(info.samplerate * info.channels / 10);
        double sum = 0, loudest = 0;
        for (std::size_t i = 0; i < samples.size(); i++) {
            sum += samples[i] * samples[i];
            if (i >= tenth) sum -= samples[i - tenth] * samples[i - tenth];
            loudest = std::max(loudest, sum);
        }
        return 10 * std::log10(loudest / static_cast<double>(tenth));
    }
};

double Decibels(double peak) {
    return 20 * std::log10(peak);
}

/// A folder of sources and one of results, and the tool that stands between them.
class SoundsTool : public testing::Test {
protected:
    void SetUp() override {
        std::string name = fs::temp_directory_path() / "sounds-XXXXXX";
        folder = mkdtemp(name.data());
        fs::create_directories(folder / "sources");
    }
    void TearDown() override { fs::remove_all(folder); }

    void Write(const std::string& source, const std::string& text) const {
        std::ofstream(folder / "sources" / source) << text;
    }

    int Run(const std::string& results = "results") const {
        const std::string command = Quoted(SOUNDS_TOOL) + " " + Quoted(folder / "sources") + " " +
                                    Quoted(folder / results) + " >/dev/null 2>" + Quoted(folder / "errors");
        return WEXITSTATUS(std::system(command.c_str()));
    }

    std::string Read(const std::string& file) const {
        std::ifstream in(folder / file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }

    /// The sounds in a folder of results, with their bytes.
    std::map<std::string, std::string> Sounds(const std::string& results = "results") const {
        std::map<std::string, std::string> sounds;
        if (!fs::exists(folder / results)) return sounds;
        for (const auto& entry : fs::recursive_directory_iterator(folder / results)) {
            const std::string name = entry.path().lexically_relative(folder / results);
            if (entry.path().has_extension()) sounds[name] = Read(results + "/" + name);
        }
        return sounds;
    }

    Recording Listen(const std::string& name) const {
        Recording recording;
        const std::string file = folder / "results" / name;
        const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> in(sf_open(file.c_str(), SFM_READ, &recording.info),
                                                             sf_close);
        if (!in) throw std::runtime_error("no sound " + name);
        recording.samples.resize(static_cast<std::size_t>(recording.info.frames * recording.info.channels));
        sf_readf_float(in.get(), recording.samples.data(), recording.info.frames);
        return recording;
    }

    fs::path folder;
};

constexpr const char* click = "sound ui/click\nmarimba C5:1/32\n";
constexpr const char* shortMusic = "music tune\nukulele C4:1/4 E4 G4 C5\nshaker x:1/8\n";

}

TEST_F(SoundsTool, EffectsBeginAndEndInSilenceAndAreNeverCutOff) {
    Write("effects.sound",
          "level feast\nsound quiet-blip\npop ring 0.02 volume 0.1 C6:1/64\n"
          "sound long-bell\nglockenspiel ring 6 C5:1/4\n"
          "sound chorus\nvoice volume 3 says ha-lo C4:1/8 E4>G4\nmarimba C3:1/4\nbubble G5:1/4\n");
    ASSERT_EQ(Run(), 0) << Read("errors");

    for (const std::string name : {"quiet-blip.flac", "long-bell.flac", "chorus.flac"}) {
        SCOPED_TRACE(name);
        const Recording sound = Listen(name);
        EXPECT_EQ(sound.info.format, SF_FORMAT_FLAC | SF_FORMAT_PCM_16);
        EXPECT_EQ(sound.info.samplerate, 44100);
        EXPECT_EQ(sound.info.channels, 1);
        EXPECT_GE(sound.Seconds(), 0.1);
        EXPECT_LE(sound.Seconds(), 0.6);
        EXPECT_LE(Decibels(sound.Peak(0, 1)), -1.99);
        EXPECT_LT(std::abs(sound.samples.front()), 0.001);
        EXPECT_LT(sound.Peak(sound.Seconds() - 0.001, 1), 0.001);
    }
}

TEST_F(SoundsTool, SoundsOfOneLevelAreEquallyLoudWhateverPlays) {
    // The ear hears C6 0.7 dB louder than it is, and bass much softer.
    struct Case {
        const char* name;
        const char* text;
        double loudness;
    };
    const Case cases[] = {
        {"steady.flac", "level voice\nsound steady\nglass soft 0.01 C6:1/8\n", -15.7},
        {"short.flac", "level voice\nsound short\npop ring 0.15 C6:1/64\n", -15.7},
        {"soft.flac", "level touch\nsound soft\nglass soft 0.01 volume 3 C6:1/8\n", -20.7},
        {"usual.flac", "sound usual\nglass soft 0.01 C6:1/8\n", -16.7},
        {"runs.ogg", "loop runs\nglass soft 0.01 C6:1/2\n", -26.7},
        {"deep.flac", "level voice\nsound deep\nglass soft 0.01 C1:1/8\n", -8.3},
    };
    for (const Case& sound : cases) Write(sound.name + std::string(".sound"), sound.text);
    ASSERT_EQ(Run(), 0) << Read("errors");
    for (const Case& sound : cases) {
        EXPECT_NEAR(Listen(sound.name).Loudness(), sound.loudness, 0.8) << sound.name;
    }
}

TEST_F(SoundsTool, LoopsOfOneLongNoteHaveNoSeam) {
    Write("loops.sound",
          "loop glass\nglass C5:1/1\nloop motor\nmotor rough 0 C4:1/1\n"
          "loop water\nwater many 400 spray 2 C5:1/1\n");
    ASSERT_EQ(Run(), 0) << Read("errors");

    for (const std::string name : {"glass.ogg", "motor.ogg", "water.ogg"}) {
        const Recording sound = Listen(name);
        EXPECT_EQ(sound.info.channels, 1) << name << " comes from one place";
        EXPECT_EQ(sound.info.frames, 2 * 44100);
        Recording seam = sound;
        std::ranges::rotate(seam.samples, seam.samples.end() - 2205);
        seam.samples.resize(4410);
        EXPECT_NEAR(seam.Loudness(), sound.Loudness(), 3) << name;
    }
}

TEST_F(SoundsTool, MusicGoesOnAtItsBeginningWhatStillRingsAtItsEnd) {
    Write("music.sound", "music tune\ntempo 120\nglockenspiel -:7/8 C5:1/8\n");
    ASSERT_EQ(Run(), 0) << Read("errors");

    const Recording tune = Listen("tune.ogg");
    EXPECT_EQ(tune.info.frames, 2 * 44100);
    EXPECT_GT(tune.Peak(0, 0.1), 0.2 * tune.Peak(1.9, 2));
    EXPECT_LT(tune.Peak(1.5, 1.74), 0.02 * tune.Peak(0, 2))
        << "the bell has long faded before it is struck again";
    for (std::size_t side = 0; side < 2; side++) {
        // C5 at this level moves less than 0.015 from one sample to the next.
        EXPECT_NEAR(tune.samples[tune.samples.size() - 2 + side], tune.samples[side], 0.015);
    }
}

TEST_F(SoundsTool, TheSameSourcesGiveTheSameBytes) {
    Write("a.sound", click);
    Write("b.sound", shortMusic);
    ASSERT_EQ(Run("results"), 0) << Read("errors");
    ASSERT_EQ(Run("again"), 0) << Read("errors");
    EXPECT_EQ(Sounds().size(), 2u);
    EXPECT_TRUE(Sounds() == Sounds("again"));
}

TEST_F(SoundsTool, MakesOnlyWhatHasChangedAndRemovesWhatIsGone) {
    Write("a.sound", click);
    Write("b.sound", "sound stays\npop C5:1/32\n");
    Write("c.sound", "sound goes\npop C5:1/32\n");
    ASSERT_EQ(Run(), 0) << Read("errors");
    const auto before = Sounds();
    const auto untouched = fs::last_write_time(folder / "results/stays.flac");

    Write("a.sound", "sound ui/click\nmarimba G5:1/32\n");
    fs::remove(folder / "sources/c.sound");
    ASSERT_EQ(Run(), 0) << Read("errors");
    EXPECT_NE(Sounds()["ui/click.flac"], before.at("ui/click.flac"));
    EXPECT_EQ(fs::last_write_time(folder / "results/stays.flac"), untouched);
    EXPECT_FALSE(fs::exists(folder / "results/goes.flac"));

    fs::remove(folder / "results/stays.flac");
    ASSERT_EQ(Run(), 0) << Read("errors");
    EXPECT_EQ(Sounds()["stays.flac"], before.at("stays.flac")) << "a lost file comes back";
}

TEST_F(SoundsTool, WritesDownHowLongEachSoundIs) {
    const auto expectTruth = [&] {
        std::string truth;
        for (const auto& [name, bytes] : Sounds()) {
            const SF_INFO info = Listen(name).info;
            truth += name + " " + std::to_string(bytes.size()) + " " + std::to_string(info.frames) + " " +
                     std::to_string(info.channels) + " " + std::to_string(info.samplerate) + "\n";
        }
        EXPECT_EQ(Read("results/lengths"), truth);
    };
    Write("a.sound", click);
    Write("b.sound", shortMusic);
    Write("c.sound", "sound goes\npop C5:1/32\n");
    ASSERT_EQ(Run(), 0) << Read("errors");
    expectTruth();

    Write("b.sound", "music tune\nukulele C4:1/4 E4\n");
    fs::remove(folder / "sources/c.sound");
    ASSERT_EQ(Run(), 0) << Read("errors");
    expectTruth();

    fs::remove(folder / "results/lengths");
    ASSERT_EQ(Run(), 0) << Read("errors");
    expectTruth();
}

TEST_F(SoundsTool, BuildsAtTheSameTimeDoNotDisturbEachOther) {
    Write("a.sound", click);
    Write("b.sound", shortMusic);
    ASSERT_EQ(Run("alone"), 0) << Read("errors");

    std::vector<std::future<int>> builds;
    for (int i = 0; i < 4; i++)
        builds.push_back(std::async(std::launch::async, [this] { return Run("results"); }));
    for (auto& build : builds) EXPECT_EQ(build.get(), 0);
    EXPECT_TRUE(Sounds() == Sounds("alone"));
}

TEST_F(SoundsTool, SaysWhereASourceIsWrongAndMakesNothing) {
    struct Case {
        const char* text;
        const char* complaint;
    };
    const Case cases[] = {
        {"sound a\n\nmarimba F5:1/8\n", "wrong.sound:3: 'F5' is no note"},
        {"sound a\nmarimba C5:1/7\n", "wrong.sound:2: '1/7' is no length"},
        {"sound a\nmarimba C5\n", "wrong.sound:2: the first note needs a length"},
        {"sound a\nmarimba C5:1/2\n", "wrong.sound:2: the notes last 1 s"},
        {"sound a 1.2\nmarimba C5:3/4\n", "wrong.sound:2: the notes last 1.5 s, and this sound at most 1.2"},
        {"sound a 60\nmarimba C5:1/8\n", "wrong.sound:1: `sound a` needs a number from 0.6 to 6"},
        {"level loud\nsound a\nmarimba C5:1/8\n", "wrong.sound:1: there is no level 'loud', only feast"},
        {"sound a\nmarimba C5:1/8\ntempo 90\nmarimba C5:1/8\n",
         "wrong.sound:4: these notes belong to no sound"},
        {"sound a\nmarimba loud 2 C5:1/8\n", "wrong.sound:2: marimba has no setting 'loud'"},
        {"sound a\nmarimba volume nan C5:1/8\n", "wrong.sound:2: `volume` needs a number"},
        {"sound a\nkazoo C5:1/8\n", "wrong.sound:2: there is no instrument 'kazoo'"},
        {"sound a\nvoice says xyz C5:1/8\n", "wrong.sound:2: nobody can say 'xyz'"},
        {"sound ../a\nmarimba C5:1/8\n", "wrong.sound:1: '../a' is no path"},
        {"sound a\nsound b\nmarimba C5:1/8\n", "wrong.sound:1: a has no notes"},
        {"sound a\npop C5:1/8\nsound a\npop C5:1/8\n", "wrong.sound:3: a is already made"},
        {"sound a\npop C5:1/8\nsound ui/click\npop C5:1/8\n",
         "wrong.sound:3: ui/click is already made by right.sound"},
        {"music a\nmarimba C5:1/1 |\n  C5:3/4 |\n", "wrong.sound:3: before this | lies 3/4"},
        {"music a\nmarimba C5:1/1\nbass C3:2/3\n", "wrong.sound:3: this part lasts 2/3"},
    };
    Write("right.sound", click);
    for (const Case& wrong : cases) {
        Write("wrong.sound", wrong.text);
        EXPECT_EQ(Run(), 1) << wrong.text;
        EXPECT_THAT(Read("errors"), HasSubstr(wrong.complaint));
        EXPECT_TRUE(Sounds().empty()) << wrong.text;
    }
}
