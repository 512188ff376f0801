// Sends the pixels of textures to the graphics device.
#include <GLES3/gl3.h>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"

namespace engine {

namespace {

/// How often a packed picture is halved: far enough for the smallest view of it, not so far that neighbours
/// mix.
constexpr GLint Halvings = 3;
/// So many rows of a picture are sent at a time. They can be halved as often without a rest.
constexpr int StripHeight = 64;

/// A picture stays for this many scenes after it was drawn, so that going back and forth costs nothing.
constexpr int Patience = 2;

using Pixels = std::vector<std::uint8_t>;

int sceneNumber = 0;

/// Each pixel is the mean of four. Drivers do this too, but some take long to get ready for it.
Pixels Halved(const std::uint8_t* pixels, ivec2 size) {
    const ivec2 half = size / 2;
    Pixels halved(4 * static_cast<std::size_t>(half.x) * static_cast<std::size_t>(half.y));
    const std::size_t row = 4 * static_cast<std::size_t>(size.x);
    std::uint8_t* to = halved.data();
    for (int y = 0; y < half.y; ++y) {
        const std::uint8_t* upper = pixels + 2 * row * static_cast<std::size_t>(y);
        const std::uint8_t* lower = upper + row;
        for (int x = 0; x < half.x; ++x, upper += 8, lower += 8)
            for (int channel = 0; channel < 4; ++channel)
                *to++ = static_cast<std::uint8_t>(
                    (upper[channel] + upper[channel + 4] + lower[channel] + lower[channel + 4] + 2) / 4);
    }
    return halved;
}

/// Rows of a picture and their smaller versions.
void SendRows(const std::uint8_t* pixels, ivec2 size, int top, GLint halvings) {
    Pixels smaller;
    for (GLint level = 0; level <= halvings; ++level) {
        if (level > 0) {
            smaller = Halved(pixels, size);
            pixels = smaller.data();
            size /= 2;
        }
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, top >> level, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE,
                        pixels);
    }
}

void SetLook(Texture::Filter filter, bool isHalved, bool isRepeated) {
    const GLint enlarge = filter == Texture::Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    const GLint wrap = isRepeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, enlarge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isHalved ? GL_LINEAR_MIPMAP_NEAREST : enlarge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

}

std::uint32_t GraphicsDevice::Handle(Texture& texture) {
    if (!Window::IsOpen()) return 0;
    texture.sceneNumber = sceneNumber;
    if (texture.isStale || texture.windowNumber != windowNumber) Send(texture);
    return texture.handle;
}

void GraphicsDevice::Send(Texture& texture) {
    const bool isFromFile = !texture.file.empty();
    const int halvings =
        texture.hasHalves
            ? std::min<int>(
                  Halvings,
                  std::bit_width(static_cast<unsigned>(std::min(texture.size.x, texture.size.y))) - 1)
            : 0;
    if (std::exchange(texture.windowNumber, windowNumber) != windowNumber) {
        glGenTextures(1, &texture.handle);
        glBindTexture(GL_TEXTURE_2D, texture.handle);
        glTexStorage2D(GL_TEXTURE_2D, halvings + 1, GL_RGBA8, texture.size.x, texture.size.y);
        SetLook(texture.filter, halvings > 0, isFromFile);
    }
    glBindTexture(GL_TEXTURE_2D, texture.handle);

    const int width = texture.size.x;
    texture.Read(StripHeight, [&](int top, std::span<const std::uint8_t> rows) {
        SendRows(rows.data(), {width, static_cast<int>(rows.size()) / (4 * width)}, top, halvings);
    });
    texture.isStale = false;
}

void GraphicsDevice::Release(Texture& texture) {
    if (Window::IsOpen() && texture.windowNumber == windowNumber) glDeleteTextures(1, &texture.handle);
    texture.windowNumber = 0;
}

void GraphicsDevice::ReleaseUnused() {
    ++sceneNumber;
    for (Texture* texture : Texture::fromFiles)
        if (texture->sceneNumber < sceneNumber - Patience) Release(*texture);
}

}
