#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"
#include "engine/objects/Ref.h"

namespace engine {

/// Pixels that can be drawn: a packed atlas, a picture from outside, a picture made by code or drawn by a camera.
/// Colours are multiplied by their alpha.
class Texture final : public Referable {
public:
    enum class Filter { Smooth, Sharp };

    /// RGBA rows from the top; `isPremultiplied` tells whether colours already hold their alpha.
    static Texture& FromPixels(std::string name, ivec2 size, std::span<const std::uint8_t> rgba, Filter filter = Filter::Smooth,
                               bool isPremultiplied = true);
    /// A PNG or JPEG from outside. Nothing for a damaged one, which is logged.
    static Texture* FromImage(std::string name, std::span<const std::byte> file);

    /// References read as missing at once; the pixels go at the end of the frame.
    void Destroy();
    void SetPixel(ivec2 pixel, const Color& color);
    /// Sends changed pixels to the graphics device.
    void Upload();

    const std::string& Name() const { return name; }
    ivec2 Size() const { return size; }

private:
    friend class GraphicsDevice;
    Texture() = default;
    ~Texture() override;

    std::string name;
    ivec2 size{0};
    Filter filter = Filter::Smooth;
    std::vector<std::uint8_t> pixels;
    bool isStale = true;
    std::uint32_t handle = 0;
};

}
