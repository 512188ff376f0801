#include "engine/drawing/Picture.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include <jpeglib.h>

namespace engine {
namespace {

std::vector<std::byte> Bytes(const void* data, std::size_t size) {
    const auto* bytes = static_cast<const std::byte*>(data);
    return {bytes, bytes + size};
}

std::vector<std::byte> Png(const Picture& picture) {
    const auto file =
        std::filesystem::temp_directory_path() / ("picture-" + std::to_string(getpid()) + ".png");
    EXPECT_TRUE(SavePng(picture, file));
    std::ifstream stream(file, std::ios::binary);
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    std::filesystem::remove(file);
    return Bytes(text.data(), text.size());
}

/// 16 x 16 and grey.
std::vector<std::byte> Jpeg() {
    jpeg_compress_struct jpeg{};
    jpeg_error_mgr errors{};
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &data, &size);
    jpeg.image_width = jpeg.image_height = 16;
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    for (int y = 0; y < 16; ++y) {
        std::array<JSAMPLE, 48> row{};
        for (std::size_t i = 0; i < row.size(); ++i)
            row[i] = static_cast<JSAMPLE>(y * 16 + static_cast<int>(i));
        JSAMPROW rows = row.data();
        jpeg_write_scanlines(&jpeg, &rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    auto bytes = Bytes(data, size);
    std::free(data);
    return bytes;
}

TEST(Picture, WholeFilesAreReadAndDamagedOnesGiveNothing) {
    const Picture drawn{{2, 1}, {255, 0, 0, 255, 0, 255, 0, 128}};
    std::string error;
    const auto read = DecodePicture(Png(drawn), error);
    ASSERT_TRUE(read) << error;
    EXPECT_EQ(read->size, drawn.size);
    EXPECT_EQ(read->rgba, drawn.rgba);

    Picture noise{{16, 16}, {}};
    for (int i = 0; i < 1024; ++i) noise.rgba.push_back(static_cast<std::uint8_t>(i * i * 7 >> 3));
    for (const auto& file : {Png(noise), Jpeg()}) {
        EXPECT_TRUE(DecodePicture(file, error)) << error;
        // Cut off anywhere.
        for (const double share : {0.0, 0.1, 0.5, 0.9}) {
            const auto length = static_cast<std::size_t>(static_cast<double>(file.size()) * share);
            EXPECT_FALSE(DecodePicture(std::span(file).first(length), error)) << share;
            EXPECT_NE(error, "");
        }
    }
}

TEST(Picture, OnesThatAreTooLargeAreMeasuredFirst) {
    Picture wide{{17, 1}, {}};
    wide.rgba.resize(4 * 17);
    std::string error;
    for (const auto& file : {Png(wide), Jpeg()}) {
        // Even without their pixels.
        const auto start = std::span(file).first(file.size() - 20);
        EXPECT_FALSE(DecodePicture(start, error, 15));
        EXPECT_THAT(error, testing::EndsWith("pixels are too many"));
        const auto whole = DecodePicture(file, error, 17);
        ASSERT_TRUE(whole) << error;
        EXPECT_EQ(MeasurePicture(start), whole->size);
    }
}

TEST(Picture, OtherKindsAreNoPictures) {
    std::string error;
    const std::string gif = "GIF89a...............";
    EXPECT_FALSE(DecodePicture(Bytes(gif.data(), gif.size()), error));
    EXPECT_NE(error, "");
    EXPECT_FALSE(MeasurePicture(Bytes(gif.data(), gif.size())));
}

}
}
