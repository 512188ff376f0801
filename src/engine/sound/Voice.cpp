#include "engine/sound/Voice.h"

#include <AL/alext.h>

#include <algorithm>

namespace engine {

namespace {
/// What began since the last frame is heard from its first sample on.
constexpr double JustBegun = 0.04;
}

Voice::Voice(const HeardSound& sound)
    : number(sound.number),
      loops(sound.loops),
      samples(sound.samples),
      reader(samples->Open(sound.time < JustBegun ? 0 : sound.time, loops)) {
    alGenSources(1, &source);
    alGenBuffers(BufferCount, buffers.data());
    idle.assign(buffers.begin(), buffers.end());
    piece.resize(FramesInBuffer * static_cast<std::size_t>(samples->Channels()));
    // The game's roll-off curves say how loud it is; the device only needs to know from which side it comes.
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(source, AL_ROLLOFF_FACTOR, 0);
    if (samples->Channels() == 2) alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
    Adjust(sound);
    Refill();
}

Voice::~Voice() {
    alSourceStop(source);
    alDeleteSources(1, &source);
    alDeleteBuffers(BufferCount, buffers.data());
}

void Voice::Adjust(const HeardSound& sound) {
    alSourcef(source, AL_GAIN, std::min(sound.gain, 1.0f));
    alSourcef(source, AL_PITCH, std::max(sound.pitch, 0.01f));
    alSource3f(source, AL_POSITION, sound.direction.x, sound.direction.y, -sound.direction.z);
}

void Voice::Leave() {
    alSourcef(source, AL_GAIN, 0);
    if (!leftAt) leftAt = Clock::now();
}

void Voice::Refill() {
    ALint played = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
    for (; played > 0; --played) {
        alSourceUnqueueBuffers(source, 1, &idle.emplace_back());
    }

    while (!idle.empty() && !isReadToEnd) {
        const std::size_t count = reader->Read(piece);
        isReadToEnd = count < piece.size();
        if (count == 0) break;
        const ALenum format = samples->Channels() == 2 ? AL_FORMAT_STEREO_FLOAT32 : AL_FORMAT_MONO_FLOAT32;
        alBufferData(idle.back(), format, piece.data(), static_cast<ALsizei>(count * sizeof(float)),
                     samples->Rate());
        alSourceQueueBuffers(source, 1, &idle.back());
        idle.pop_back();
    }

    // It also stops by itself when this thread came too late.
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING && idle.size() < BufferCount) alSourcePlay(source);
}

}
