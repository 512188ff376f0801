#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/authored/Asset.h"
#include "engine/sound/Mixer.h"

namespace engine {

/// A sound or a piece of music, loaded by its name: `Asset<AudioClip>::Load("ui/click")`. In the place of a
/// missing one there is a moment of silence. Effects are decoded when they are first heard and kept; music is
/// read while it plays.
class AudioClip final : public AssetBase, public SampleSource {
public:
    /// Seconds.
    float Length() const { return static_cast<float>(static_cast<double>(frames) / rate); }

    /// Nothing and the reason for a file that cannot be played.
    static std::shared_ptr<AudioClip> FromFile(const std::filesystem::path& file, std::string& error);
    static std::shared_ptr<AudioClip> Silent();

    std::unique_ptr<SampleReader> Open(double fromSecond, bool loops) const override;
    int Channels() const override { return channels; }
    int Rate() const override { return rate; }

private:
    bool IsMusic() const;

    std::filesystem::path file;
    std::int64_t frames = 0;
    int channels = 1;
    int rate = 44100;
    /// The decoded effect, 16 bits a sample. Only the mixer's thread sees it.
    mutable std::vector<std::int16_t> samples;
};

}
