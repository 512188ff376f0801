#include "engine/ui/letters/GlyphAtlas.h"

#include "engine/drawing/Texture.h"

namespace engine {

namespace {

/// Small enough that a new one costs a frame little.
constexpr ivec2 PageSize{512, 512};
/// Keeps neighbours apart where a glyph is drawn between pixels.
constexpr int Gap = 1;

Texture& NewPage() {
    // Never written, so that it takes no memory.
    static std::array<std::uint8_t, std::size_t{4} * PageSize.x * PageSize.y> empty;
    return Texture::FromPixels("letters", PageSize, empty);
}

}

ivec2 GlyphAtlas::FindRoom(ivec2 size) {
    if (pen.x + size.x + Gap > PageSize.x) {
        pen = {0, pen.y + rowHeight};
        rowHeight = 0;
    }
    if (pages.empty() || pen.y + size.y + Gap > PageSize.y) {
        pages.emplace_back(NewPage());
        pen = ivec2(0);
        rowHeight = 0;
    }
    const ivec2 corner = pen + Gap;
    pen.x += size.x + Gap;
    rowHeight = std::max(rowHeight, size.y + Gap);
    return corner;
}

GlyphAtlas::Place GlyphAtlas::Add(ivec2 size, std::span<const std::uint8_t> shades, int pitch) {
    if (size.x + 2 * Gap > PageSize.x || size.y + 2 * Gap > PageSize.y) return {};
    const ivec2 corner = FindRoom(size);
    Texture& page = *pages.back();
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            if (const std::uint8_t shade = shades[static_cast<std::size_t>(y * pitch + x)])
                page.SetPixel(corner + ivec2(x, y), Color().WithAlpha(static_cast<float>(shade) / 255));
    page.Upload();

    const vec2 scale = 1.0f / vec2(PageSize);
    return {&page, vec2(corner.x, corner.y + size.y) * scale, vec2(corner.x + size.x, corner.y) * scale};
}

void GlyphAtlas::Clear() {
    for (const Ref<Texture>& page : pages) page->Destroy();
    pages.clear();
    pen = ivec2(0);
    rowHeight = 0;
}

}
