#pragma once
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

#include "engine/drawing/Picture.h"

/// An mp4 file on its way: pictures one after the other, and stereo sound for the same time.
class FilmFile {
public:
    FilmFile(const std::filesystem::path& file, engine::ivec2 size, int picturesPerSecond, int soundRate);
    ~FilmFile();

    void Add(const engine::Picture& picture);
    /// Left and right in turns.
    void Add(std::span<const float> samples);
    void Finish();

private:
    struct Tracks;
    void WriteSound(std::size_t count);

    std::unique_ptr<Tracks> tracks;
    std::vector<float> waiting;
};
