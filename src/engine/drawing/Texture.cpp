#include "engine/drawing/Texture.h"

#include <cassert>
#include <fstream>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Picture.h"
#include "engine/log/Log.h"
#include "engine/time/Steps.h"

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

void Premultiply(std::span<std::uint8_t> rgba) {
    for (std::size_t i = 0; i < rgba.size(); i += 4)
        for (std::size_t channel = 0; channel < 3; ++channel)
            rgba[i + channel] = static_cast<std::uint8_t>((rgba[i + channel] * rgba[i + 3] + 127) / 255);
}

std::size_t ByteCount(ivec2 size) {
    return std::size_t{4} * static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y);
}

}

std::vector<Texture*> Texture::fromFiles;

Texture& Texture::FromPixels(std::string name, ivec2 size, std::span<const std::uint8_t> rgba, Filter filter,
                             bool isPremultiplied) {
    assert(rgba.size() == ByteCount(size));
    auto& texture = *new Texture(std::move(name), size, filter);
    texture.pixels.assign(rgba.begin(), rgba.end());
    if (!isPremultiplied) Premultiply(texture.pixels);
    return texture;
}

Texture* Texture::FromImage(std::string name, std::span<const std::byte> file) {
    std::string error;
    const auto picture = DecodePicture(file, error);
    if (picture) {
        Texture& texture = FromPixels(std::move(name), picture->size, picture->rgba, Filter::Smooth, false);
        texture.hasHalves = true;
        return &texture;
    }
    Log::Error("The picture \"" + name + "\" cannot be used: " + error);
    return nullptr;
}

Texture& Texture::FromRawFile(std::filesystem::path file, ivec2 size) {
    auto& texture = *new Texture(file.stem().string(), size, Filter::Smooth);
    texture.file = std::move(file);
    texture.hasHalves = true;
    fromFiles.push_back(&texture);
    return texture;
}

Texture& Texture::Missing() {
    static Texture& texture = FromPixels("missing", MissingSize, Checkerboard(MissingSize), Filter::Sharp);
    return texture;
}

void Texture::Read(int rowCount,
                   const std::function<void(int top, std::span<const std::uint8_t>)>& take) const {
    if (file.empty()) return take(0, pixels);

    std::ifstream stream(file, std::ios::binary);
    std::vector<std::uint8_t> rows;
    for (int top = 0; top < size.y; top += rowCount) {
        rows.resize(ByteCount({size.x, std::min(rowCount, size.y - top)}));
        if (!stream.read(reinterpret_cast<char*>(rows.data()), static_cast<std::streamsize>(rows.size()))) {
            Log::Error("The picture file " + file.string() + " is missing or too short");
            return take(0, Checkerboard(size));
        }
        take(top, rows);
    }
}

void Texture::Destroy() {
    if (!IsAlive()) return;
    EndLife();
    destroyed.push_back(this);
}

/// By now nothing that this frame draws needs them.
void Texture::FreeDestroyed() {
    for (Texture* texture : std::exchange(destroyed, {})) {
        GraphicsDevice::Release(*texture);
        std::erase(fromFiles, texture);
        delete texture;
    }
}

struct TextureSteps {
    static inline const AtStep registered{Step::Destruction, &Texture::FreeDestroyed};
};

void Texture::SwapPixels(std::vector<std::uint8_t>& rgba) {
    assert(file.empty() && rgba.size() == pixels.size());
    pixels.swap(rgba);
}

void Texture::SetPixel(ivec2 pixel, const Color& color) {
    assert(file.empty() && pixel.x >= 0 && pixel.y >= 0 && pixel.x < size.x && pixel.y < size.y);
    const std::uint32_t packed = Packed({color.r * color.a, color.g * color.a, color.b * color.a, color.a});
    const std::size_t first = 4 * (static_cast<std::size_t>(pixel.y) * static_cast<std::size_t>(size.x) +
                                   static_cast<std::size_t>(pixel.x));
    for (std::size_t i = 0; i < 4; ++i) pixels[first + i] = static_cast<std::uint8_t>(packed >> (8 * i));
}

}
