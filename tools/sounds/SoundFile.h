#pragma once
#include <filesystem>

#include "Mix.h"

namespace sounds {

/// What goes round becomes Ogg Vorbis. An effect has to begin at once: it becomes FLAC of 16 bits, which is
/// decoded in a fifth of the time.
std::string_view Extension(const Sound&);

/// Replaces the file in one step, so that nobody reads half a sound. The same recording gives the same bytes.
void Save(const Recording&, const std::filesystem::path& file);

struct Length {
    std::int64_t frames;
    int channels;
    int rate;  // frames a second
};
Length ReadLength(const std::filesystem::path& file);

}
