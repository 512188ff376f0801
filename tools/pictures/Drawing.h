#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "Markup.h"

namespace pictures {

/// In pixels of a sprite: what fits on a texture.
inline constexpr int LongestSide = 2044;

/// RGBA rows from the top; colours are multiplied by their alpha.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t> colors;
};

/// A sprite with its pixels, not yet in an atlas. Unlike in the SVG, y points up.
struct Sprite {
    std::string name;
    /// Of the whole picture; of a part, its drawn area.
    Point size;
    /// Where the pixels begin, from the lower left corner of `size`.
    Point offset;
    /// From the lower left corner of `size`.
    Point pivot;
    /// Where the pivot lies from the set's origin.
    Point place;
    Margins border{};
    double density = 2;
    Pixels pixels;
};

/// The sprite called `name`, or those of a set, called `name/part`. Throws a std::runtime_error that says
/// what is wrong with the SVG. Can run in several threads.
std::vector<Sprite> Draw(const std::string& name, const std::string& svg);

}
