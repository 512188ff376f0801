#pragma once
#include <cstdint>
#include <limits>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/drawing/PackedPicture.h"
#include "engine/events/Ref.h"
#include "engine/maths/Maths.h"

namespace engine {

/// Pixels that can be drawn: a packed atlas, or a picture that comes from outside or is made by code. Colours
/// are multiplied by their alpha.
class Texture final : public Referable {
public:
    enum class Filter { Smooth, Sharp };

    /// RGBA rows from the top, premultiplied.
    static Texture& FromPixels(std::string name, ivec2 size, std::span<const std::uint8_t> rgba,
                               Filter filter = Filter::Smooth);
    /// Takes them over. Copying a large picture would cost a frame several milliseconds. Without any, it is
    /// clear until the first are swapped in.
    static Texture& FromPixels(std::string name, ivec2 size, std::vector<std::uint8_t>&& rgba,
                               Filter filter = Filter::Smooth);
    /// Read when it is first drawn. A missing or damaged file shows as a checkerboard and is logged.
    static Texture& FromFile(PackedPicture picture);
    /// The pink checkerboard that stands in for what is missing.
    static Texture& Missing();

    /// References read as missing at once; the pixels go at the end of the frame.
    void Destroy();
    /// Counted from the upper left corner.
    void SetPixel(ivec2 pixel, const Color& color);
    /// All of them at once, as in `FromPixels`. The old ones take their place.
    void SwapPixels(std::vector<std::uint8_t>& rgba);
    /// Changed pixels are seen from now on. Only their rows are sent.
    void Upload() { isStale = true; }

    const std::string& Name() const { return name; }
    ivec2 Size() const { return size; }

private:
    friend class TextureUpload;
    friend class Parcel;
    Texture(std::string name, ivec2 size, Filter filter)
        : name(std::move(name)), size(size), filter(filter) {}
    ~Texture() override = default;
    friend struct TextureSteps;
    static void FreeDestroyed();
    bool IsPicture() const { return !picture.file.empty(); }

    /// They can be read again at any time.
    static std::vector<Texture*> fromFiles;

    std::string name;
    ivec2 size;
    Filter filter;
    /// Nothing for one with a file. Whoever sends them to the device keeps them, too.
    std::shared_ptr<std::vector<std::uint8_t>> pixels;
    PackedPicture picture;

    static constexpr ivec2 NoRows{std::numeric_limits<int>::max(), 0};
    /// From the first one up to, but not including, the last one.
    ivec2 changedRows = NoRows;
    /// They are to be seen.
    bool isStale = false;

    // At the device.
    std::uint32_t handle = 0;
    std::uint32_t deviceNumber = 0;
    std::size_t bytes = 0;
    static constexpr int Damaged = -1;
    /// Of the largest version there.
    int halvings = 0;
    /// In which it was drawn last, or sent ahead.
    int sceneNumber = -1;
    /// In which it was last drawn so large that no pixel can be spared.
    int sceneOfAllPixels = std::numeric_limits<int>::min() / 2;
};

}
