#include "Sizes.h"

#include <zstd.h>

#include <algorithm>
#include <stdexcept>

namespace pictures {
namespace {

/// Far enough for the smallest view of a sprite, not so far that neighbours mix.
constexpr int Halvings = 3;
/// Of pixels: so much travels without a rest.
constexpr std::size_t PieceSize = 1 << 16;
constexpr int Effort = 12;

/// Each pixel is the mean of four.
Pixels Halved(const Pixels& whole) {
    Pixels half{whole.width / 2, whole.height / 2};
    half.colors.reserve(static_cast<std::size_t>(half.width) * half.height);
    for (int y = 0; y < half.height; ++y) {
        const std::uint32_t* upper = &whole.colors[2 * static_cast<std::size_t>(y) * whole.width];
        const std::uint32_t* lower = upper + whole.width;
        for (int x = 0; x < half.width; ++x, upper += 2, lower += 2) {
            std::uint32_t mean = 0;
            for (int shift = 0; shift < 32; shift += 8) {
                std::uint32_t sum = 2;
                for (const std::uint32_t color : {upper[0], upper[1], lower[0], lower[1]})
                    sum += color >> shift & 0xff;
                mean |= sum / 4 << shift;
            }
            half.colors.push_back(mean);
        }
    }
    return half;
}

std::string Compress(const std::uint32_t* colors, std::size_t count) {
    std::string packed(ZSTD_compressBound(4 * count), '\0');
    const std::size_t size = ZSTD_compress(packed.data(), packed.size(), colors, 4 * count, Effort);
    if (ZSTD_isError(size)) throw std::runtime_error{ZSTD_getErrorName(size)};
    packed.resize(size);
    return packed;
}

}

PackedTexture PackSizes(Pixels texture) {
    PackedTexture packed;
    for (int halving = 0; halving <= Halvings && std::min(texture.width, texture.height) > 0; ++halving) {
        const std::size_t before = packed.bytes.size();
        const std::size_t width = texture.width, all = texture.colors.size();
        const std::size_t piece = std::max<std::size_t>(PieceSize / width, 1) * width;
        for (std::size_t first = 0; first < all; first += piece)
            packed.bytes += Compress(&texture.colors[first], std::min(piece, all - first));
        packed.sizes.push_back(packed.bytes.size() - before);
        texture = Halved(texture);
    }
    return packed;
}

}
