#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/drawing/PictureSize.h"

namespace engine {

/// Pixels in memory: RGBA rows from the top, colours not multiplied by their alpha.
struct Picture {
    ivec2 size{0};
    std::vector<std::uint8_t> rgba;
};

/// Of a picture in a file. Its shape is free.
constexpr int MostPicturePixels = MaximumPictureSide * MaximumPictureSide;

/// Reads a PNG or JPEG from outside; from any thread. One with more pixels than wanted, or too long for a
/// texture, is shrunk while it is read. Nothing and the reason for a damaged, foreign or gigantic one, which
/// is measured first: a small file can hold more pixels than any memory.
std::optional<Picture> DecodePicture(std::span<const std::byte> file, std::string& error,
                                     int mostPixels = MostPicturePixels);

/// What such a file says of its size, without reading the pixels. Nothing for another one.
std::optional<ivec2> MeasurePicture(std::span<const std::byte> file);

/// Gives the colours their alpha, as textures hold them. Once for each picture.
void Premultiply(std::span<std::uint8_t> rgba);

bool SavePng(const Picture& picture, const std::string& file);

}
