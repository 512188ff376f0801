#pragma once
#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"
#include "engine/sound/Mixer.h"

namespace engine {

/// One picture of a video, to be seen from `time` on.
struct VideoPicture {
    double time = 0;
    ivec2 size{0};
    std::vector<std::uint8_t> rgba;
};

/// What was read in one go.
struct VideoPiece {
    std::vector<VideoPicture> pictures;
    /// Of the video as it is stored, or as much smaller as screens are.
    ivec2 size{0};
    /// 0 when the file does not tell.
    double length = 0;
    /// Comes with the last pictures: until when the last one is seen.
    std::optional<double> end;
};

struct VideoRequest {
    bool fromStart = false;
    /// What was heard before is no longer needed.
    double time = 0;
    /// Of the pictures; 0 for that of the video.
    ivec2 size{0};
    std::size_t pictureCount = 1;
    /// Pictures that are no longer needed: new ones take their memory.
    std::vector<VideoPicture> seen;
};

/// A video as the film libraries read it. They are many and slow to load, so they and their callers stand in
/// a module of their own, the folder `films`, which the program opens with the first video. Nothing but this
/// header is shared: the module knows no function of the engine.
class Film {
public:
    virtual ~Film() = default;
    virtual std::shared_ptr<VideoPiece> Read(VideoRequest request) = 0;
    /// Grows with every piece.
    virtual std::shared_ptr<const SampleSource> Sound() const = 0;
};

/// What the module offers, under this name. The flag ends a `Read` under way with an error.
using OpenFilm = Film*(const std::string& address, const std::atomic<bool>& isCancelled);
constexpr const char* OpenFilmName = "OpenFilm";

}
