#pragma once
#include <mutex>
#include <vector>

#include "engine/sound/Mixer.h"

namespace engine {

/// The sound of a video around the present moment: the decoder adds to its end, and the mixer reads where it
/// needs to. Where nothing has come in time there is silence, so it never slips against the picture. From any
/// thread.
class VideoSound final : public SampleSource {
public:
    static constexpr int RateOfVideos = 48000;

    void Clear();
    /// Stereo samples that are heard from `second` on.
    void Add(double second, std::span<const float> added);
    void ForgetBefore(double second);
    /// Up to where it is known.
    double End() const;

    std::unique_ptr<SampleReader> Open(double fromSecond, bool loops) const override;
    int Channels() const override { return 2; }
    int Rate() const override { return RateOfVideos; }

private:
    class Reader;
    /// In samples of both channels; an even number.
    std::int64_t EndIndex() const { return first + static_cast<std::int64_t>(samples.size()); }

    mutable std::mutex mutex;
    std::vector<float> samples;
    std::int64_t first = 0;
};

}
