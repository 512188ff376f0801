#include "engine/drawing/PackedPicture.h"

#include <zstd.h>

#include <fstream>
#include <memory>
#include <numeric>
#include <stdexcept>

namespace engine {

PackedRows::PackedRows(const PackedPicture& picture, int halvings)
    : file(picture.file),
      bytesPerRow(4 * static_cast<std::size_t>(picture.SizeOf(halvings).x)),
      rowsLeft(static_cast<std::size_t>(picture.SizeOf(halvings).y)),
      packed(picture.packed.at(static_cast<std::size_t>(halvings))) {
    std::ifstream stream(file, std::ios::binary);
    stream.seekg(
        std::accumulate(picture.packed.begin(), picture.packed.begin() + halvings, std::streamoff{0}));
    if (!stream.read(packed.data(), static_cast<std::streamsize>(packed.size()))) Fail();
}

std::span<const std::uint8_t> PackedRows::Next() {
    // Threads may unpack pictures side by side.
    thread_local const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> unpacker(ZSTD_createDCtx(),
                                                                                     &ZSTD_freeDCtx);
    thread_local std::vector<std::uint8_t> rows;

    const char* from = packed.data() + position;
    const std::size_t length = ZSTD_findFrameCompressedSize(from, packed.size() - position);
    if (ZSTD_isError(length)) Fail();
    // What the file says about itself counts only as far as the picture has room for it.
    const auto size = ZSTD_getFrameContentSize(from, length);
    if (size == 0 || size > rowsLeft * bytesPerRow || size % bytesPerRow != 0) Fail();
    rows.resize(size);
    if (ZSTD_decompressDCtx(unpacker.get(), rows.data(), size, from, length) != size) Fail();
    position += length;
    rowsLeft -= size / bytesPerRow;
    return rows;
}

void PackedRows::Fail() const {
    throw std::runtime_error("The picture file " + file.string() + " is missing, cut off or damaged");
}

}
