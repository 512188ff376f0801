#include "engine/drawing/Texture.h"

#include <cassert>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/TextureUpload.h"
#include "engine/time/Steps.h"
#include "engine/time/Threads.h"

namespace engine {

namespace {

constexpr ivec2 MissingSize{8, 8};
constexpr std::array<std::uint8_t, 4> Pink{255, 0, 200, 255};
constexpr std::array<std::uint8_t, 4> Pale{255, 200, 240, 255};

// Kept to the end of the program, since some are destroyed after its last frame.
std::vector<Texture*>& destroyed = *new std::vector<Texture*>;

std::vector<std::uint8_t> Checkerboard(ivec2 size) {
    std::vector<std::uint8_t> pixels;
    pixels.reserve(static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y) * 4);
    const int square = std::max(size.x / MissingSize.x, 1);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            const auto& color = (x / square + y / square) % 2 ? Pale : Pink;
            pixels.insert(pixels.end(), color.begin(), color.end());
        }
    return pixels;
}

}

std::vector<Texture*> Texture::fromFiles;

Texture& Texture::FromPixels(std::string name, ivec2 size, std::span<const std::uint8_t> rgba,
                             Filter filter) {
    return FromPixels(std::move(name), size, std::vector(rgba.begin(), rgba.end()), filter);
}

Texture& Texture::FromPixels(std::string name, ivec2 size, std::vector<std::uint8_t>&& rgba, Filter filter) {
    assert(rgba.empty() || rgba.size() == ByteCount(size));
    auto& texture = *new Texture(std::move(name), size, filter);
    texture.pixels = std::make_shared<std::vector<std::uint8_t>>(std::move(rgba));
    return texture;
}

Texture& Texture::FromFile(PackedPicture picture) {
    auto& texture = *new Texture(picture.file.stem().string(), picture.size, Filter::Smooth);
    texture.picture = std::move(picture);
    fromFiles.push_back(&texture);
    return texture;
}

Texture& Texture::Missing() {
    static Texture& texture = FromPixels("missing", MissingSize, Checkerboard(MissingSize), Filter::Sharp);
    return texture;
}

void Texture::Destroy() {
    if (!IsAlive()) return;
    EndLife();
    destroyed.push_back(this);
}

/// By now nothing that this frame draws needs them.
void Texture::FreeDestroyed() {
    if (destroyed.empty()) return;
    std::vector<std::shared_ptr<std::vector<std::uint8_t>>> pixels;
    for (Texture* texture : std::exchange(destroyed, {})) {
        GraphicsDevice::Textures().Release(*texture);
        std::erase(fromFiles, texture);
        pixels.push_back(std::move(texture->pixels));
        delete texture;
    }
    // So much memory takes a while to give back.
    RunInBackground([pixels = std::move(pixels)] {});
}

struct TextureSteps {
    static inline const AtStep registered{Step::Textures, &Texture::FreeDestroyed};
};

void Texture::SwapPixels(std::vector<std::uint8_t>& rgba) {
    assert(picture.file.empty() && rgba.size() == ByteCount(size));
    pixels->swap(rgba);
    changedRows = {0, size.y};
}

void Texture::SetPixel(ivec2 pixel, const Color& color) {
    assert(picture.file.empty() && pixel.x >= 0 && pixel.y >= 0 && pixel.x < size.x && pixel.y < size.y);
    const std::uint32_t packed = Packed({color.r * color.a, color.g * color.a, color.b * color.a, color.a});
    const std::size_t first = 4 * (static_cast<std::size_t>(pixel.y) * static_cast<std::size_t>(size.x) +
                                   static_cast<std::size_t>(pixel.x));
    for (std::size_t i = 0; i < 4; ++i) (*pixels)[first + i] = static_cast<std::uint8_t>(packed >> (8 * i));
    changedRows = {std::min(changedRows.x, pixel.y), std::max(changedRows.y, pixel.y + 1)};
}

}
