#include "engine/video/films/VideoSound.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// Time stamps are rounded: what follows this closely belongs together.
constexpr std::int64_t SmallestGap = VideoSound::RateOfVideos / 20 * 2;
/// A longer silence is a damaged time stamp.
constexpr std::int64_t LargestGap = VideoSound::RateOfVideos * 60 * 2;

std::int64_t IndexAt(double second) {
    return std::llround(second * VideoSound::RateOfVideos) * 2;
}

}

class VideoSound::Reader final : public SampleReader {
public:
    Reader(const VideoSound& sound, std::int64_t at) : sound(sound), at(at) {}

    std::size_t Read(std::span<float> wanted) override {
        const std::lock_guard lock(sound.mutex);
        for (float& sample : wanted) {
            const std::int64_t index = at++ - sound.first;
            const bool isKnown = index >= 0 && index < static_cast<std::int64_t>(sound.samples.size());
            sample = isKnown ? sound.samples[static_cast<std::size_t>(index)] : 0;
        }
        return wanted.size();
    }

private:
    const VideoSound& sound;
    std::int64_t at;
};

std::unique_ptr<SampleReader> VideoSound::Open(double fromSecond, bool /*loops*/) const {
    return std::make_unique<Reader>(*this, IndexAt(fromSecond));
}

void VideoSound::Clear() {
    const std::lock_guard lock(mutex);
    samples.clear();
    first = 0;
}

void VideoSound::Add(double second, std::span<const float> added) {
    const std::lock_guard lock(mutex);
    const std::int64_t gap = IndexAt(second) - EndIndex();
    if (gap > SmallestGap && gap < LargestGap) samples.resize(samples.size() + static_cast<std::size_t>(gap));
    const std::int64_t known =
        gap < -SmallestGap ? std::min(-gap, static_cast<std::int64_t>(added.size())) : 0;
    samples.insert(samples.end(), added.begin() + known, added.end());
}

void VideoSound::ForgetBefore(double second) {
    const std::lock_guard lock(mutex);
    const std::int64_t count = std::clamp<std::int64_t>(IndexAt(second) - first, 0, EndIndex() - first);
    samples.erase(samples.begin(), samples.begin() + count);
    first += count;
}

double VideoSound::End() const {
    const std::lock_guard lock(mutex);
    return static_cast<double>(EndIndex()) / 2 / RateOfVideos;
}

}
