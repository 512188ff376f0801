#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/drawing/Texture.h"
#include "engine/sound/Mixer.h"

namespace engine {
struct VideoPicture;
}

namespace HouseAds {

/// Plays a film while the frames of the game stand still. It is read ahead on another thread; when that is
/// too slow, picture and sound wait.
class FilmReel {
public:
    explicit FilmReel(const std::string& file);
    ~FilmReel();

    void Advance(double seconds);
    /// Where it is now; nothing until it has begun.
    engine::Texture* Picture() const { return picture.Get(); }
    std::vector<engine::HeardSound> Sound() const;

    double Time() const { return time; }
    /// 0 until the film has begun.
    double Length() const;
    bool HasEnded() const;
    /// Why it cannot be shown; empty while all is well.
    std::string Failure() const;

private:
    struct Reading;
    void ReadOn();
    void Show(engine::VideoPicture& shown);

    std::shared_ptr<Reading> reading;
    engine::Ref<engine::Texture> picture;
    double time = 0;
    /// 0 while it waits.
    std::uint64_t soundNumber = 0;
};

}
