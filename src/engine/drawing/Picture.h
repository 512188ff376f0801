#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {

/// Pixels in memory: RGBA rows from the top, colours not multiplied by their alpha.
struct Picture {
    ivec2 size{0};
    std::vector<std::uint8_t> rgba;
};

/// Reads a PNG or JPEG from outside; from any thread. Nothing and the reason for a damaged, foreign or huge
/// one.
std::optional<Picture> DecodePicture(std::span<const std::byte> file, std::string& error);

bool SavePng(const Picture& picture, const std::string& file);

}
