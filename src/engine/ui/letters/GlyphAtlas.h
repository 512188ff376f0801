#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/events/Ref.h"
#include "engine/maths/Maths.h"

namespace engine {

class Texture;

/// Packs small grey pictures in rows onto textures. It grows by a further texture when the last one is full.
class GlyphAtlas {
public:
    struct Place {
        const Texture* texture = nullptr;
        vec2 uvMin{0};
        vec2 uvMax{0};
    };
    /// `shades` has rows of `pitch` bytes from the top: how much of each pixel is covered.
    Place Add(ivec2 size, std::span<const std::uint8_t> shades, int pitch);
    void Clear();
    std::size_t PageCount() const { return pages.size(); }

private:
    ivec2 FindRoom(ivec2 size);

    std::vector<Ref<Texture>> pages;
    /// Where the next picture goes on the last page, and how high its row is so far.
    ivec2 pen{0};
    int rowHeight = 0;
};

}
