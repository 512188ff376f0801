#include "engine/drawing/Picture.h"

#include <algorithm>
#include <cmath>
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <mutex>

#include <jpeglib.h>

#include <jerror.h>
#include <png.h>

#include "engine/drawing/ShrinkingRows.h"

namespace engine {

namespace {

/// A picture that comes in passes, each with more of its detail, has to stand in memory until the last one.
std::mutex largePasses;
constexpr int LargePixels = MostPicturePixels / 4;

/// One file. What has a destructor lies in here, since errors jump out of the functions that read.
struct Reading {
    std::span<const std::byte> file;
    int mostPixels;
    std::string& error;
    ivec2 size{0};
    std::optional<ShrinkingRows> rows;
    std::vector<std::uint8_t> buffer;
    std::unique_lock<std::mutex> turn{largePasses, std::defer_lock};

    bool HasRoomFor(std::uint32_t width, std::uint32_t height) {
        if (std::uint64_t{width} * height > MostPicturePixels) {
            error = std::to_string(width) + " x " + std::to_string(height) + " pixels are too many";
            return false;
        }
        size = {static_cast<int>(width), static_cast<int>(height)};
        return true;
    }

    /// Large ones with passes are read one after the other.
    void WaitForTurn() {
        if (size.x * size.y > LargePixels) turn.lock();
    }

    void MakeRoom(ivec2 rowsSize, int rowsAtOnce) {
        buffer.resize(std::size_t{4} * static_cast<std::size_t>(rowsSize.x) *
                      static_cast<std::size_t>(rowsAtOnce));
        rows.emplace(rowsSize, SizeWithin(mostPixels, size));
    }
};

enum class Extent { Size, Pixels };

// --- PNG ---------------------------------------------------------------------------------------------------

[[noreturn]] void GiveUpPng(png_structp png, png_const_charp message) {
    static_cast<Reading*>(png_get_error_ptr(png))->error = message;
    png_longjmp(png, 1);
}

void ReadBytes(png_structp png, png_bytep bytes, std::size_t count) {
    auto& rest = static_cast<Reading*>(png_get_io_ptr(png))->file;
    if (rest.size() < count) png_error(png, "the file ends too early");
    std::memcpy(bytes, rest.data(), count);
    rest = rest.subspan(count);
}

/// Nothing in here may need a destructor, since errors jump out of it.
bool ReadPng(png_structp png, png_infop info, Reading& reading, Extent extent) {
    if (setjmp(png_jmpbuf(png))) return false;
    png_set_chunk_cache_max(png, 1);  // leaves out descriptions: a short one can unpack to gigabytes
    png_set_read_fn(png, &reading, &ReadBytes);
    png_read_info(png, info);
    if (!reading.HasRoomFor(png_get_image_width(png, info), png_get_image_height(png, info))) return false;
    if (extent == Extent::Size) return true;

    png_set_alpha_mode(png, PNG_ALPHA_PNG, PNG_DEFAULT_sRGB);
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
    const int passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);

    if (passes > 1) reading.WaitForTurn();
    reading.MakeRoom(reading.size, passes > 1 ? reading.size.y : 1);
    const std::size_t step = passes > 1 ? std::size_t{4} * static_cast<std::size_t>(reading.size.x) : 0;
    for (int pass = 1; pass <= passes; ++pass) {
        png_bytep row = reading.buffer.data();
        for (int y = 0; y < reading.size.y; ++y, row += step) {
            png_read_row(png, row, nullptr);
            if (pass == passes) reading.rows->Add(row);
        }
    }
    return true;
}

bool DecodePng(Reading& reading, Extent extent) {
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, &reading, &GiveUpPng,
                                             [](png_structp, png_const_charp) {});
    png_infop info = png_create_info_struct(png);
    const bool isWhole = ReadPng(png, info, reading, extent);
    png_destroy_read_struct(&png, &info, nullptr);
    return isWhole;
}

// --- JPEG --------------------------------------------------------------------------------------------------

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

/// Cameras and painting programs make a dozen. Each takes its time, also one that brings nothing.
constexpr int MostScans = 100;

/// The library calls this while it reads them.
void CountScans(j_common_ptr jpeg) {
    if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number <= MostScans) return;
    auto& errors = static_cast<JpegErrors&>(*jpeg->err);
    std::snprintf(errors.message, sizeof errors.message, "more than %d scans are too many", MostScans);
    std::longjmp(errors.giveUp, 1);
}

/// Nothing in here may need a destructor, since errors jump out of it.
bool ReadJpeg(jpeg_decompress_struct& jpeg, JpegErrors& errors, Reading& reading, Extent extent) {
    if (setjmp(errors.giveUp)) {
        reading.error = errors.message;
        return false;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_progress_mgr progress{};
    progress.progress_monitor = &CountScans;
    jpeg.progress = &progress;
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(reading.file.data()), reading.file.size());
    jpeg_read_header(&jpeg, TRUE);
    if (!reading.HasRoomFor(jpeg.image_width, jpeg.image_height)) return false;
    if (extent == Extent::Size) return true;

    // The library itself leaves out detail, in eighths of the size.
    const glm::dvec2 share =
        glm::dvec2(SizeWithin(reading.mostPixels, reading.size)) / glm::dvec2(reading.size);
    jpeg.scale_denom = 8;
    jpeg.scale_num = static_cast<unsigned>(std::ceil(8 * std::max(share.x, share.y)));
    jpeg.out_color_space = JCS_EXT_RGBA;
    if (jpeg_has_multiple_scans(&jpeg)) reading.WaitForTurn();
    jpeg_start_decompress(&jpeg);
    reading.MakeRoom({static_cast<int>(jpeg.output_width), static_cast<int>(jpeg.output_height)}, 1);
    while (jpeg.output_scanline < jpeg.output_height) {
        JSAMPROW row = reading.buffer.data();
        jpeg_read_scanlines(&jpeg, &row, 1);
        reading.rows->Add(row);
    }
    return jpeg_finish_decompress(&jpeg);
}

bool DecodeJpeg(Reading& reading, Extent extent) {
    jpeg_decompress_struct jpeg{};
    JpegErrors errors{};
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = &GiveUp;
    errors.emit_message = &WeighMessage;
    const bool isWhole = ReadJpeg(jpeg, errors, reading, extent);
    jpeg_destroy_decompress(&jpeg);
    return isWhole;
}

// -----------------------------------------------------------------------------------------------------------

bool StartsWith(std::span<const std::byte> file, std::initializer_list<unsigned char> start) {
    return file.size() >= start.size() &&
           std::equal(start.begin(), start.end(), file.begin(),
                      [](unsigned char a, std::byte b) { return std::byte{a} == b; });
}

bool Decode(Reading& reading, Extent extent) {
    reading.error.clear();
    if (StartsWith(reading.file, {0x89, 'P', 'N', 'G'})) return DecodePng(reading, extent);
    if (StartsWith(reading.file, {0xff, 0xd8, 0xff})) return DecodeJpeg(reading, extent);
    reading.error = "this is neither a PNG nor a JPEG";
    return false;
}

}

std::optional<Picture> DecodePicture(std::span<const std::byte> file, std::string& error, int mostPixels) {
    Reading reading{.file = file, .mostPixels = mostPixels, .error = error};
    if (!Decode(reading, Extent::Pixels)) return {};
    return reading.rows->Take();
}

std::optional<ivec2> MeasurePicture(std::span<const std::byte> file) {
    std::string error;
    Reading reading{.file = file, .mostPixels = MostPicturePixels, .error = error};
    if (!Decode(reading, Extent::Size)) return {};
    return reading.size;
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
