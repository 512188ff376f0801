#include "engine/sound/AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <map>
#include <sstream>

#include "engine/files/Content.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

constexpr double LongestEffect = 10;
constexpr double LengthOfSilence = 0.1;

using SoundFile = std::unique_ptr<SNDFILE, decltype(&sf_close)>;
SoundFile OpenFile(const std::filesystem::path& file, SF_INFO& info) {
    return {sf_open(file.c_str(), SFM_READ, &info), &sf_close};
}

std::vector<std::int16_t> Decode(const std::filesystem::path& path, std::int64_t count) {
    SF_INFO info{};
    const SoundFile file = OpenFile(path, info);
    std::vector<std::int16_t> samples(static_cast<std::size_t>(count));
    const sf_count_t decoded = file ? sf_read_short(file.get(), samples.data(), count) : 0;
    samples.resize(static_cast<std::size_t>(std::max<sf_count_t>(decoded, 0)));
    return samples;
}

struct WrittenLength {
    std::uintmax_t size;
    SF_INFO info;
};

/// By file. They were written down when the game's sounds were made: opening hundreds of them takes long.
std::map<std::string, WrittenLength> ReadLengths() {
    std::map<std::string, WrittenLength> lengths;
    const auto folder = ContentFolder() / "sounds";
    std::istringstream text(Files::ReadText(folder / "lengths").value_or(""));
    std::string name;
    for (WrittenLength of{};
         text >> name >> of.size >> of.info.frames >> of.info.channels >> of.info.samplerate;)
        lengths[folder / name] = of;
    return lengths;
}

/// False for a sound from elsewhere, and for a file that was changed since.
bool FindLength(const std::filesystem::path& file, SF_INFO& info) {
    static const auto lengths = ReadLengths();
    const auto written = lengths.find(file);
    std::error_code isMissing;
    if (written == lengths.end() || written->second.size != std::filesystem::file_size(file, isMissing))
        return false;
    info = written->second.info;
    return true;
}

/// Reads on from the beginning when it reaches the end of a loop.
class ClipReader : public SampleReader {
public:
    explicit ClipReader(bool loops) : loops(loops) {}

    std::size_t Read(std::span<float> wanted) final {
        std::size_t done = ReadOn(wanted);
        while (loops && done < wanted.size()) {
            Rewind();
            const std::size_t more = ReadOn(wanted.subspan(done));
            if (more == 0) break;
            done += more;
        }
        return done;
    }

private:
    virtual std::size_t ReadOn(std::span<float> wanted) = 0;
    virtual void Rewind() = 0;
    bool loops;
};

class EffectReader final : public ClipReader {
public:
    EffectReader(std::span<const std::int16_t> samples, std::size_t start, bool loops)
        : ClipReader(loops), samples(samples), at(std::min(start, samples.size())) {}

private:
    std::size_t ReadOn(std::span<float> wanted) override {
        constexpr float FullScale = 32768;
        const std::size_t count = std::min(wanted.size(), samples.size() - at);
        std::ranges::transform(samples.subspan(at, count), wanted.begin(),
                               [](std::int16_t sample) { return static_cast<float>(sample) / FullScale; });
        at += count;
        return count;
    }
    void Rewind() override { at = 0; }

    std::span<const std::int16_t> samples;
    std::size_t at;
};

class MusicReader final : public ClipReader {
public:
    MusicReader(const std::filesystem::path& path, std::int64_t start, bool loops)
        : ClipReader(loops), file(OpenFile(path, info)) {
        if (file) sf_seek(file.get(), start, SEEK_SET);
    }

private:
    std::size_t ReadOn(std::span<float> wanted) override {
        if (!file) return 0;
        return static_cast<std::size_t>(std::max<sf_count_t>(
            sf_read_float(file.get(), wanted.data(), static_cast<sf_count_t>(wanted.size())), 0));
    }
    void Rewind() override { sf_seek(file.get(), 0, SEEK_SET); }

    SF_INFO info{};
    SoundFile file;
};

std::shared_ptr<AssetBase> Load(const std::string& path, std::string& error) {
    const auto stem = ContentFolder() / "sounds" / path;
    for (const char* ending : {".flac", ".ogg"}) {
        auto file = stem;
        file += ending;
        if (std::filesystem::exists(file)) return AudioClip::FromFile(file, error);
    }
    error = "there is no such sound";
    return nullptr;
}
const RegisteredAsset<AudioClip> registered{&Load, &AudioClip::Silent};

}

std::shared_ptr<AudioClip> AudioClip::FromFile(const std::filesystem::path& file, std::string& error) {
    SF_INFO info{};
    if (!FindLength(file, info) && !OpenFile(file, info)) {
        error = sf_strerror(nullptr);
    } else if (info.frames <= 0 || info.channels > 2) {
        error = "it has " + std::to_string(info.frames) + " samples on " + std::to_string(info.channels) +
                " channels";
    } else {
        auto clip = std::make_shared<AudioClip>();
        clip->file = file;
        clip->frames = info.frames;
        clip->channels = info.channels;
        clip->rate = info.samplerate;
        return clip;
    }
    return nullptr;
}

std::shared_ptr<AudioClip> AudioClip::Silent() {
    auto clip = std::make_shared<AudioClip>();
    clip->frames = static_cast<std::int64_t>(LengthOfSilence * clip->rate);
    clip->samples.resize(static_cast<std::size_t>(clip->frames));
    return clip;
}

bool AudioClip::IsMusic() const {
    return Length() > LongestEffect;
}

std::unique_ptr<SampleReader> AudioClip::Open(double fromSecond, bool loops) const {
    const std::int64_t start = std::min(std::llround(fromSecond * rate), static_cast<long long>(frames));
    if (IsMusic()) return std::make_unique<MusicReader>(file, start, loops);

    if (samples.empty()) samples = Decode(file, frames * channels);
    return std::make_unique<EffectReader>(samples, static_cast<std::size_t>(start * channels), loops);
}

}
