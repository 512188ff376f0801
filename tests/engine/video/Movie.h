#pragma once
#include <filesystem>

#include "engine/maths/Maths.h"

namespace engine {

/// A small video with a tone: red, and blue in its second half.
struct Movie {
    ivec2 size{64, 48};
    int picturesPerSecond = 30;
    double length = 1;

    void Write(const std::filesystem::path& file) const;
};

}
