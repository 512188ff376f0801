#include "engine/drawing/Picture.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include <jpeglib.h>
#include <png.h>

#include "engine/files/Crypto.h"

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

/// 16 x 16 and grey. With scans, each of them brings more of its detail.
std::vector<std::byte> Jpeg(std::span<const jpeg_scan_info> scans = {}) {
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
    jpeg.scan_info = scans.data();
    jpeg.num_scans = static_cast<int>(scans.size());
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

/// One pixel and the same description many times, each of 5 MB once it is unpacked.
std::vector<std::byte> DescribedPng(int count) {
    std::string file;
    std::string description(5'000'000, 'a');
    char key[] = "Title";
    png_text text{};
    text.compression = PNG_TEXT_COMPRESSION_zTXt;
    text.key = key;
    text.text = description.data();
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    png_set_write_fn(
        png, &file,
        [](png_structp to, png_bytep bytes, std::size_t size) {
            static_cast<std::string*>(png_get_io_ptr(to))->append(reinterpret_cast<char*>(bytes), size);
        },
        nullptr);
    png_set_IHDR(png, info, 1, 1, 8, PNG_COLOR_TYPE_GRAY, 0, 0, 0);
    png_set_text(png, info, &text, 1);
    png_write_info(png, info);
    const std::uint8_t pixel = 0;
    png_write_row(png, &pixel);
    png_write_end(png, nullptr);
    png_destroy_write_struct(&png, &info);

    constexpr std::size_t LengthBefore = 4;
    const std::size_t start = file.find("zTXt") - LengthBefore;
    const std::string chunk = file.substr(start, file.find("IDAT") - LengthBefore - start);
    for (int i = 1; i < count; ++i) file.insert(start, chunk);
    return Bytes(file.data(), file.size());
}

long MegabytesSoFar() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss / 1024;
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

TEST(Picture, LargeOnesAreShrunkWhileTheyAreRead) {
    const Picture drawn{{4, 2}, {255, 0,   0, 255, 255, 0,   0, 255, 0, 0, 255, 255, 0, 0, 255, 255,
                                 0,   255, 0, 0,   0,   255, 0, 0,   0, 0, 255, 255, 0, 0, 255, 255}};
    // The same, each pass with more of its detail.
    const std::string inPasses = FromBase64(
        "iVBORw0KGgoAAAANSUhEUgAAAAQAAAACCAYAAAEIr031AAAAG0lEQVR42mP4z8AARAz//zNAWP9h"
        "AgwMUM5/APUuDfOJgY4wAAAAAElFTkSuQmCC");
    std::string error;
    for (const auto& file : {Png(drawn), Bytes(inPasses.data(), inPasses.size())}) {
        const auto whole = DecodePicture(file, error);
        ASSERT_TRUE(whole) << error;
        EXPECT_EQ(whole->rgba, drawn.rgba);
        const auto half = DecodePicture(file, error, 2);
        EXPECT_EQ(half->size, ivec2(2, 1));
        EXPECT_EQ(half->rgba, (std::vector<std::uint8_t>{255, 0, 0, 128, 0, 0, 255, 255}))
            << "what is clear brings no colour";
    }

    const auto steps = DecodePicture(Png({{3, 1}, {0, 0, 0, 255, 90, 0, 0, 255, 180, 0, 0, 255}}), error, 2);
    EXPECT_EQ(steps->rgba, (std::vector<std::uint8_t>{30, 0, 0, 255, 150, 0, 0, 255}));
    EXPECT_EQ(DecodePicture(Jpeg(), error, 30)->size, ivec2(5, 5));
}

TEST(Picture, GiganticOnesAreRefusedUnread) {
    std::vector<std::byte> jpeg = Jpeg();
    // Height and width stand behind the mark of the frame.
    const std::array frame{std::byte{0xff}, std::byte{0xc0}};
    std::fill_n(std::ranges::search(jpeg, frame).begin() + 5, 4, std::byte{0x7f});
    // The beginning of one that says 30,000 x 30,000.
    const std::string png = FromBase64("iVBORw0KGgoAAAANSUhEUgAAdTAAAHUwCAYAAABmJ/i6AAAAZElEQVQ=");
    std::string error;
    for (const auto& file : {jpeg, Bytes(png.data(), png.size())}) {
        EXPECT_FALSE(DecodePicture(file, error, 100));
        EXPECT_THAT(error, testing::EndsWith("pixels are too many"));
        EXPECT_FALSE(MeasurePicture(file));
    }

    std::vector<std::byte> beginning = Jpeg();
    beginning.resize(beginning.size() - 20);
    EXPECT_EQ(MeasurePicture(beginning), ivec2(16, 16));
}

TEST(Picture, OnesThatTakeLongForNothingAreRefused) {
    std::vector<jpeg_scan_info> scans{{3, {0, 1, 2}, 0, 0, 0, 0}};
    for (int colour = 0; colour < 3; ++colour)
        for (int detail = 1; detail < 64; ++detail) scans.push_back({1, {colour}, detail, detail, 0, 0});
    std::string error;
    EXPECT_TRUE(DecodePicture(Jpeg(std::span(scans).first(30)), error)) << error;
    EXPECT_FALSE(DecodePicture(Jpeg(scans), error));
    EXPECT_THAT(error, testing::HasSubstr("scans are too many"));
}

TEST(Picture, DescriptionsAreNotUnpacked) {
    const auto file = DescribedPng(60);
    const long before = MegabytesSoFar();
    std::string error;
    EXPECT_TRUE(MeasurePicture(file));
    EXPECT_TRUE(DecodePicture(file, error)) << error;
    EXPECT_LT(MegabytesSoFar(), before + 100);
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
