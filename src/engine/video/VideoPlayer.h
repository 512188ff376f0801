#pragma once
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "engine/events/Event.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Component.h"
#include "engine/objects/routines/Task.h"
#include "engine/video/Film.h"

namespace engine {

class Texture;
class VideoReader;

/// Plays a video into a texture and aloud, whether or not the sounds of the game are paused. It is read and
/// decoded in the background; when that is too slow, picture and sound wait together.
class VideoPlayer : public Component {
public:
    bool isLooping = false;
    bool isMuted = false;

    /// The picture begins to move. The size is known by now, and a target made here shows it from the start.
    Event<> OnStarted;
    /// The end was reached, also when it loops.
    Event<> OnEnded;
    /// It cannot be read, with the reason. The player has stopped.
    Event<const std::string&> OnError;

    const std::string& Address() const { return address; }
    /// A file, or an http or https address. What plays is stopped.
    void SetAddress(std::string address);
    /// Its colours are replaced, its size stays.
    void SetTarget(Texture* texture);
    Texture* Target() const { return target.Get(); }

    /// Reads the beginning, so that `Play` starts without delay.
    void Prepare();
    void Play();
    void Pause();
    /// The next `Play` begins at the start.
    void Stop();
    /// From the first picture on, not yet while it is being prepared.
    bool IsPlaying() const { return isPlaying; }

    /// Seconds.
    float PlaybackTime() const { return static_cast<float>(time); }
    /// 0 until it is known, as is the size.
    float Length() const { return static_cast<float>(length); }
    ivec2 Size() const { return size; }

    void Fields(FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

private:
    Task<> ReadOn(bool fromStart);
    void Rewind();
    void Advance();
    void Show();

    std::string address;
    Ref<Texture> target;

    /// Nothing while it is stopped.
    std::shared_ptr<VideoReader> reader;
    bool isReading = false;
    /// Those still to come.
    std::deque<VideoPicture> pictures;
    std::vector<VideoPicture> seen;
    ivec2 size{0};
    double length = 0;
    std::optional<double> end;

    bool isWanted = false;
    bool isPlaying = false;
    double time = 0;
    /// 0 while it waits for the reader.
    std::uint64_t soundNumber = 0;
};

}
