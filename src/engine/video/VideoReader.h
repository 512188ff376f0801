#pragma once
#include "engine/video/Film.h"

namespace engine {

/// Reads and decodes a video piece by piece, on any thread but one piece at a time. What cannot be read
/// throws `std::runtime_error`.
class VideoReader {
public:
    /// A file, or an http or https address. Nothing is opened yet.
    explicit VideoReader(std::string address) : address(std::move(address)) {}

    std::shared_ptr<VideoPiece> Read(VideoRequest request);
    /// Ends a `Read` under way with an error, from any thread.
    void Cancel() { isCancelled = true; }

    /// Known as soon as something was read.
    std::shared_ptr<const SampleSource> Sound() const { return film->Sound(); }

private:
    std::string address;
    std::atomic<bool> isCancelled = false;
    std::unique_ptr<Film> film;
};

}
