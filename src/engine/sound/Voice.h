#pragma once
#include <AL/al.h>

#include <array>
#include <chrono>
#include <memory>
#include <optional>
#include <vector>

#include "engine/sound/Mixer.h"

namespace engine {

/// One sound on its way to the device, a few buffers ahead of what is heard.
class Voice {
public:
    explicit Voice(const HeardSound& sound);
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    bool Plays(const HeardSound& sound) const {
        return !leftAt && sound.number == number && sound.loops == loops;
    }
    void Adjust(const HeardSound& sound);
    /// Has to be called more often than the buffers last.
    void Refill();

    /// Fades within a few hundredths of a second, since a sound that is cut off clicks.
    void Leave();
    bool HasLeft() const { return leftAt && Clock::now() - *leftAt > FadeTime; }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr std::chrono::milliseconds FadeTime{60};
    static constexpr std::size_t BufferCount = 4;
    static constexpr std::size_t FramesInBuffer = 4096;

    std::uint64_t number;
    bool loops;
    std::shared_ptr<const SampleSource> samples;
    std::unique_ptr<SampleReader> reader;
    ALuint source = 0;
    std::array<ALuint, BufferCount> buffers{};
    std::vector<ALuint> idle;
    std::vector<float> piece;
    bool isReadToEnd = false;
    std::optional<Clock::time_point> leftAt;
};

}
