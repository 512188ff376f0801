#pragma once
#include <filesystem>

namespace sounds {

/// Makes the sounds of all sources below a folder, and only those whose source or maker has changed. Sounds
/// that no source names any more go. When a source is wrong it makes nothing and throws std::runtime_error,
/// which lists everything that is wrong as FILE:LINE: REASON.
void MakeSounds(const std::filesystem::path& sources, const std::filesystem::path& results);

}
