#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/events/Ref.h"
#include "engine/maths/Maths.h"

namespace engine {

/// Pixels that can be drawn: a packed atlas, a picture from outside, a picture made by code or drawn by a
/// camera. Colours are multiplied by their alpha.
class Texture final : public Referable {
public:
    enum class Filter { Smooth, Sharp };

    /// RGBA rows from the top; `isPremultiplied` tells whether colours already hold their alpha.
    static Texture& FromPixels(std::string name, ivec2 size, std::span<const std::uint8_t> rgba,
                               Filter filter = Filter::Smooth, bool isPremultiplied = true);
    /// A PNG or JPEG from outside. Nothing for a damaged one, which is logged.
    static Texture* FromImage(std::string name, std::span<const std::byte> file);
    /// Raw premultiplied pixels, read when they are first drawn. A missing file shows as a checkerboard and
    /// is logged.
    static Texture& FromRawFile(std::filesystem::path file, ivec2 size);
    /// The pink checkerboard that stands in for what is missing.
    static Texture& Missing();

    /// References read as missing at once; the pixels go at the end of the frame.
    void Destroy();
    /// Counted from the upper left corner.
    void SetPixel(ivec2 pixel, const Color& color);
    /// All of them at once, as in `FromPixels`: premultiplied. The old ones take their place.
    void SwapPixels(std::vector<std::uint8_t>& rgba);
    /// Changed pixels are seen from now on.
    void Upload() { isStale = true; }

    const std::string& Name() const { return name; }
    ivec2 Size() const { return size; }

private:
    friend class GraphicsDevice;
    Texture(std::string name, ivec2 size, Filter filter)
        : name(std::move(name)), size(size), filter(filter) {}
    ~Texture() override = default;
    friend struct TextureSteps;
    static void FreeDestroyed();
    /// Hands over the pixels to send, from the top. Those of a file come so many rows at a time, since fresh
    /// memory for all of them takes longer than reading them.
    void Read(int rowCount, const std::function<void(int top, std::span<const std::uint8_t>)>& take) const;

    /// They can be read again at any time.
    static std::vector<Texture*> fromFiles;

    std::string name;
    ivec2 size;
    Filter filter;
    /// Empty for one with a file.
    std::vector<std::uint8_t> pixels;
    std::filesystem::path file;
    /// Smaller versions for smaller views; what is written while it is seen has no time for them.
    bool hasHalves = false;
    bool isStale = true;
    std::uint32_t handle = 0;
    std::uint32_t windowNumber = 0;
    /// In which it was drawn last.
    int sceneNumber = 0;
};

}
