#include "Packing.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <optional>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#define STBRP_LARGE_RECTS
#include <imgui/imstb_rectpack.h>

namespace pictures {
namespace {

/// Copies of the edge on each side of a sprite. At a quarter of its size it still shows nothing of its
/// neighbours.
constexpr int EdgePixels = 4;
constexpr int LargestTexture = LongestSide + 2 * EdgePixels;
/// A sprite with more pixels has a texture of its own, and a set has its own ones, so that a scene loads only
/// the backgrounds, rooms and characters that it shows.
constexpr std::size_t LonePixels = 1024 * 512;
constexpr int WidthStep = 64;

using Rectangles = std::vector<stbrp_rect>;

int RoundUp(int length) {
    return (length + 3) / 4 * 4;
}

/// Returns whether all found a place.
bool Place(Rectangles& rectangles, int width) {
    std::vector<stbrp_node> nodes(width);
    stbrp_context context;
    stbrp_init_target(&context, width, LargestTexture, nodes.data(), width);
    return stbrp_pack_rects(&context, rectangles.data(), static_cast<int>(rectangles.size()));
}

/// A texture just large enough, still without pixels.
Pixels SmallestTexture(const Rectangles& rectangles) {
    Pixels texture;
    for (const stbrp_rect& rectangle : rectangles) {
        if (!rectangle.was_packed) continue;
        texture.width = std::max(texture.width, RoundUp(rectangle.x + rectangle.w));
        texture.height = std::max(texture.height, RoundUp(rectangle.y + rectangle.h));
    }
    return texture;
}

/// With the least area. If no texture holds them all, this one is full, and the rest is not packed.
Rectangles Arrange(const Rectangles& rectangles) {
    std::optional<Rectangles> best;
    int leastArea = 0;
    for (int width = WidthStep; width <= LargestTexture; width += WidthStep) {
        Rectangles trial = rectangles;
        if (!Place(trial, width)) continue;
        const Pixels texture = SmallestTexture(trial);
        const int area = texture.width * texture.height;
        if (best && area >= leastArea) continue;
        best = std::move(trial);
        leastArea = area;
    }
    if (best) return *best;

    Rectangles full = rectangles;
    Place(full, LargestTexture);
    return full;
}

std::size_t PixelCount(const Rectangles& rectangles) {
    return std::accumulate(rectangles.begin(), rectangles.end(), std::size_t{0},
                           [](std::size_t sum, auto& r) {
                               return sum + static_cast<std::size_t>(r.w) * static_cast<std::size_t>(r.h);
                           });
}

void Copy(const Pixels& sprite, Pixels& texture, int left, int top) {
    for (int y = -EdgePixels; y < sprite.height + EdgePixels; ++y) {
        const auto* from =
            &sprite.colors[static_cast<std::size_t>(std::clamp(y, 0, sprite.height - 1)) * sprite.width];
        auto* to = &texture.colors[static_cast<std::size_t>(top + y) * texture.width + left];
        for (int x = -EdgePixels; x < sprite.width + EdgePixels; ++x)
            to[x] = from[std::clamp(x, 0, sprite.width - 1)];
    }
}

}

Packed Pack(const std::vector<Sprite>& sprites) {
    Packed packed;
    packed.spots.resize(sprites.size());

    const auto addTexture = [&](const Rectangles& arranged) {
        Pixels texture = SmallestTexture(arranged);
        texture.colors.resize(static_cast<std::size_t>(texture.width) * texture.height);
        for (const stbrp_rect& rectangle : arranged) {
            if (!rectangle.was_packed) continue;
            const Spot spot{static_cast<int>(packed.textures.size()), rectangle.x + EdgePixels,
                            rectangle.y + EdgePixels};
            packed.spots[rectangle.id] = spot;
            Copy(sprites[rectangle.id].pixels, texture, spot.x, spot.y);
        }
        packed.textures.push_back(std::move(texture));
    };

    const auto addTextures = [&](Rectangles rectangles) {
        while (!rectangles.empty()) {
            const Rectangles arranged = Arrange(rectangles);
            addTexture(arranged);
            rectangles.clear();
            std::ranges::copy_if(arranged, std::back_inserter(rectangles),
                                 [](const auto& r) { return !r.was_packed; });
        }
    };

    // Those with less pixels for their size need all of them sooner, and then the whole texture has to be
    // there.
    using Density = double;
    std::map<std::pair<Density, std::string>, Rectangles> sets;
    for (int id = 0; const Sprite& sprite : sprites) {
        const auto& [width, height, colors] = sprite.pixels;
        const stbrp_rect rectangle{.id = id++, .w = width + 2 * EdgePixels, .h = height + 2 * EdgePixels};
        if (colors.size() > LonePixels)
            addTexture(Arrange({rectangle}));
        else
            sets[{sprite.density, sprite.name.substr(0, sprite.name.rfind('/'))}].push_back(rectangle);
    }
    std::map<Density, Rectangles> shared;
    for (const auto& [set, rectangles] : sets) {
        if (PixelCount(rectangles) > LonePixels)
            addTextures(rectangles);
        else
            std::ranges::copy(rectangles, std::back_inserter(shared[set.first]));
    }
    for (const auto& [density, rectangles] : shared) addTextures(rectangles);
    return packed;
}

}
