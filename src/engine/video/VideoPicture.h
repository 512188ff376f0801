#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/maths/Maths.h"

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
    /// Of the video as it is stored.
    ivec2 size{0};
    /// 0 when the file does not tell.
    double length = 0;
    /// Comes with the last pictures: until when the last one is seen.
    std::optional<double> end;
};

}
