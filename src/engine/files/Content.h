#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace engine {

/// Where everything lies that was packed with the game: `art`, `sounds` and the authored `assets`. It is
/// looked for beside the program and in the folders above it.
const std::filesystem::path& ContentFolder();

/// The authored files. Where the game is built, `assets` is no folder of the content but a file that names
/// the sources' own: what is changed there shows at the next start, and a copy of the content can't change
/// it.
const std::filesystem::path& AssetsFolder();

/// A packaged text by its path below `assets`, nothing if there is none.
std::optional<std::string> ReadPackagedText(const std::string& path);

}
