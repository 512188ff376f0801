#include "engine/drawing/Picture.h"

#include <algorithm>
#include <csetjmp>
#include <cstdio>

#include <jpeglib.h>

#include <jerror.h>
#include <png.h>

namespace engine {

namespace {

bool IsTooLarge(std::uint32_t width, std::uint32_t height, int maximumSide, std::string& error) {
    if (std::max(width, height) <= static_cast<std::uint32_t>(maximumSide)) return false;
    error = std::to_string(width) + " x " + std::to_string(height) + " pixels are too many";
    return true;
}

enum class Extent { Size, Pixels };

std::optional<Picture> DecodePng(std::span<const std::byte> file, Extent extent, int maximumSide,
                                 std::string& error) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (png_image_begin_read_from_memory(&png, file.data(), file.size()) &&
        !IsTooLarge(png.width, png.height, maximumSide, error)) {
        Picture picture{{static_cast<int>(png.width), static_cast<int>(png.height)}, {}};
        if (extent == Extent::Size) {
            png_image_free(&png);
            return picture;
        }
        png.format = PNG_FORMAT_RGBA;
        picture.rgba.resize(PNG_IMAGE_SIZE(png));
        if (png_image_finish_read(&png, nullptr, picture.rgba.data(), 0, nullptr)) return picture;
    }
    if (error.empty()) error = png.message;
    png_image_free(&png);
    return {};
}

struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf giveUp;
    char message[JMSG_LENGTH_MAX];
};

[[noreturn]] void GiveUp(j_common_ptr jpeg) {
    auto& errors = static_cast<JpegErrors&>(*jpeg->err);
    errors.format_message(jpeg, errors.message);
    std::longjmp(errors.giveUp, 1);
}

/// The library would fill up what is missing with grey; half a picture is a damaged one.
void WeighMessage(j_common_ptr jpeg, int level) {
    if (level < 0 && jpeg->err->msg_code != JWRN_EXTRANEOUS_DATA) GiveUp(jpeg);
}

/// Nothing in here may need a destructor, since errors jump out of it.
bool ReadJpeg(jpeg_decompress_struct& jpeg, JpegErrors& errors, std::span<const std::byte> file,
              Extent extent, int maximumSide, Picture& picture, std::string& error) {
    if (setjmp(errors.giveUp)) {
        error = errors.message;
        return false;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&jpeg, TRUE);
    if (IsTooLarge(jpeg.image_width, jpeg.image_height, maximumSide, error)) return false;
    picture.size = {static_cast<int>(jpeg.image_width), static_cast<int>(jpeg.image_height)};
    if (extent == Extent::Size) return true;

    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    picture.rgba.resize(std::size_t{4} * jpeg.output_width * jpeg.output_height);
    while (jpeg.output_scanline < jpeg.output_height) {
        JSAMPROW row = picture.rgba.data() + std::size_t{4} * jpeg.output_width * jpeg.output_scanline;
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    return jpeg_finish_decompress(&jpeg);
}

std::optional<Picture> DecodeJpeg(std::span<const std::byte> file, Extent extent, int maximumSide,
                                  std::string& error) {
    jpeg_decompress_struct jpeg{};
    JpegErrors errors{};
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = &GiveUp;
    errors.emit_message = &WeighMessage;
    Picture picture;
    const bool isWhole = ReadJpeg(jpeg, errors, file, extent, maximumSide, picture, error);
    jpeg_destroy_decompress(&jpeg);
    if (!isWhole) return {};
    return picture;
}

bool StartsWith(std::span<const std::byte> file, std::initializer_list<unsigned char> start) {
    return file.size() >= start.size() &&
           std::equal(start.begin(), start.end(), file.begin(),
                      [](unsigned char a, std::byte b) { return std::byte{a} == b; });
}

std::optional<Picture> Decode(std::span<const std::byte> file, Extent extent, int maximumSide,
                              std::string& error) {
    error.clear();
    if (StartsWith(file, {0x89, 'P', 'N', 'G'})) return DecodePng(file, extent, maximumSide, error);
    if (StartsWith(file, {0xff, 0xd8, 0xff})) return DecodeJpeg(file, extent, maximumSide, error);
    error = "this is neither a PNG nor a JPEG";
    return {};
}

}

std::optional<Picture> DecodePicture(std::span<const std::byte> file, std::string& error, int maximumSide) {
    return Decode(file, Extent::Pixels, maximumSide, error);
}

std::optional<ivec2> MeasurePicture(std::span<const std::byte> file) {
    std::string error;
    const auto picture = Decode(file, Extent::Size, MaximumPictureSide, error);
    if (!picture) return {};
    return picture->size;
}

void Premultiply(std::span<std::uint8_t> rgba) {
    for (std::size_t i = 0; i < rgba.size(); i += 4)
        for (std::size_t channel = i; channel < i + 3; ++channel)
            rgba[channel] = static_cast<std::uint8_t>((rgba[channel] * rgba[i + 3] + 127) / 255);
}

bool SavePng(const Picture& picture, const std::string& file) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(picture.size.x);
    png.height = static_cast<png_uint_32>(picture.size.y);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    return png_image_write_to_file(&png, file.c_str(), 0, picture.rgba.data(), 0, nullptr) != 0;
}

}
