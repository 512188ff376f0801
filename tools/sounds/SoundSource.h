#pragma once
#include <stdexcept>
#include <string_view>
#include <vector>

#include "Sound.h"

namespace sounds {

/// What is wrong in a source, and in which line.
struct SourceError : std::runtime_error {
    SourceError(int line, const std::string& reason) : std::runtime_error(reason), line(line) {}
    int line;
};

/// Reads a source: the notation is described beside the sources. Throws SourceError.
std::vector<Sound> ReadSounds(std::string_view text);

}
