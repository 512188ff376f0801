#include "SoundFile.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iterator>
#include <memory>
#include <stdexcept>

namespace sounds {

namespace {

std::uint32_t OggChecksum(std::span<const char> page) {
    std::uint32_t sum = 0;
    for (const char byte : page) {
        sum ^= static_cast<std::uint32_t>(static_cast<unsigned char>(byte)) << 24;
        for (int bit = 0; bit < 8; bit++) sum = (sum << 1) ^ (sum & 0x80000000 ? 0x04c11db7 : 0);
    }
    return sum;
}

/// The library numbers each Ogg stream by chance. Our files hold one stream each: it becomes number 1.
void SettleStreamNumber(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(in), {});
    const auto write = [&](std::size_t at, std::uint32_t number) {
        for (int i = 0; i < 4; i++) bytes[at + i] = static_cast<char>(number >> (8 * i));
    };
    constexpr std::size_t header = 27, streamNumber = 14, checksum = 22, segmentCount = 26;
    for (std::size_t page = 0; page + header <= bytes.size();) {
        const auto segments = static_cast<unsigned char>(bytes[page + segmentCount]);
        std::size_t size = header + segments;
        for (int i = 0; i < segments; i++) size += static_cast<unsigned char>(bytes[page + header + i]);
        write(page + streamNumber, 1);
        write(page + checksum, 0);
        write(page + checksum, OggChecksum({&bytes[page], size}));
        page += size;
    }
    std::ofstream out(file, std::ios::binary);
    out << bytes;
    if (!out.flush()) throw std::runtime_error("cannot write " + file.string());
}

}

std::string_view Extension(const Sound& sound) {
    return sound.GoesRound() ? ".ogg" : ".flac";
}

void Save(const Recording& recording, const std::filesystem::path& file) {
    const bool isOgg = file.extension() == ".ogg";
    std::filesystem::create_directories(file.parent_path());
    const std::filesystem::path unfinished = file.string() + ".part";

    SF_INFO info{.samplerate = sampleRate, .channels = recording.channels};
    info.format = isOgg ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_FLAC | SF_FORMAT_PCM_16;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> out(sf_open(unfinished.c_str(), SFM_WRITE, &info), sf_close);
    if (!out) throw std::runtime_error("cannot write " + file.string() + ": " + sf_strerror(nullptr));
    double quality = 0.6;
    if (isOgg) sf_command(out.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);

    // The encoder wants small bites.
    const auto total = static_cast<sf_count_t>(recording.samples.size()) / recording.channels;
    for (sf_count_t frame = 0; frame < total;) {
        const sf_count_t count = std::min<sf_count_t>(4096, total - frame);
        if (sf_writef_float(out.get(), &recording.samples[frame * recording.channels], count) != count) {
            throw std::runtime_error("cannot write " + file.string() + ": " + sf_strerror(out.get()));
        }
        frame += count;
    }
    if (sf_close(out.release()) != 0) throw std::runtime_error("cannot write " + file.string());

    if (isOgg) SettleStreamNumber(unfinished);
    std::filesystem::rename(unfinished, file);
}

Length ReadLength(const std::filesystem::path& file) {
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> in(sf_open(file.c_str(), SFM_READ, &info), sf_close);
    if (!in) throw std::runtime_error("cannot read " + file.string() + ": " + sf_strerror(nullptr));
    return {info.frames, info.channels, info.samplerate};
}

}
