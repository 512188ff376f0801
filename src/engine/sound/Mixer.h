#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {

/// Delivers sound piece by piece: floats between -1 and 1, the channels side by side.
class SampleReader {
public:
    virtual ~SampleReader() = default;
    /// How many it has written; fewer than there is room for at the end.
    virtual std::size_t Read(std::span<float> samples) = 0;
};

/// Something that can be heard. Its readers are opened and used on the mixer's thread.
class SampleSource {
public:
    virtual ~SampleSource() = default;
    virtual std::unique_ptr<SampleReader> Open(double fromSecond, bool loops) const = 0;
    virtual int Channels() const = 0;
    virtual int Rate() const = 0;
};

/// A sound as it is to be heard now.
struct HeardSound {
    /// Tells one playing from the next: with a new number the sound starts afresh at `time`.
    std::uint64_t number = 0;
    std::shared_ptr<const SampleSource> samples;
    double time = 0;
    /// In seconds, if it has an end.
    double length = 0;
    bool loops = false;
    float gain = 1;
    float pitch = 1;
    /// Where it comes from as the listener sees it: x to the right, y up, z ahead. Zero is everywhere.
    vec3 direction{0};
};

/// Plays what the frames want to be heard. It works on a thread of its own, so no frame ever waits for the
/// sound device or for a file; without a device there is silence.
class Mixer {
public:
    /// For one playing of one sound. Later ones are larger.
    static std::uint64_t NextNumber();
    /// To be heard from this frame on. What the next frame does not name again falls silent.
    static void Hear(HeardSound sound);
    /// At once, and until the next frame.
    static void Silence();

    /// When there are more, the quietest give way, and among equals the oldest.
    static constexpr std::size_t MaximumVoices = 32;
    /// Of one and the same sound: more of it is only louder. A new one takes the place of one that has passed
    /// its half, or is not heard at all: nothing is cut off while it is clearly there.
    static constexpr std::size_t MaximumAlike = 3;

private:
    friend struct MixerSteps;
    static void HandOver();
};

}
