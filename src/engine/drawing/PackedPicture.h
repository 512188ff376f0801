#pragma once
#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {

/// What RGBA pixels take.
inline std::size_t ByteCount(ivec2 size) {
    return std::size_t{4} * static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y);
}

/// A picture file of `tools/pictures`. It holds the same pixels in several sizes, each half as large as the
/// one before: RGBA rows from the top, colours multiplied by their alpha.
struct PackedPicture {
    std::filesystem::path file;
    ivec2 size{0};
    /// What each size takes in the file, from the whole one on.
    std::vector<std::size_t> packed;

    int LastHalving() const { return static_cast<int>(packed.size()) - 1; }
    ivec2 SizeOf(int halvings) const { return {size.x >> halvings, size.y >> halvings}; }
};

/// Unpacks one size of a picture from the top, some rows at a time: fresh memory for all of them would take
/// longer than reading them. A std::runtime_error says that the file is missing, cut off or damaged.
class PackedRows {
public:
    PackedRows(const PackedPicture& picture, int halvings);
    /// The next rows. They stay until anybody asks for more.
    std::span<const std::uint8_t> Next();

private:
    [[noreturn]] void Fail() const;

    std::filesystem::path file;
    std::size_t bytesPerRow;
    std::size_t rowsLeft;
    std::vector<char> packed;
    std::size_t position = 0;
};

}
