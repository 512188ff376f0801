#include "engine/files/Content.h"

#include "engine/files/Files.h"
#include "engine/log/Log.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

fs::path FindContent() {
    const fs::path program = fs::read_symlink("/proc/self/exe");
    for (fs::path folder = program.parent_path(); folder != folder.parent_path();
         folder = folder.parent_path())
        if (fs::is_directory(folder / "content")) return folder / "content";
    Log::Error("The game's content is missing: there is no folder \"content\" beside or above " +
               program.native());
    return program.parent_path() / "content";
}

fs::path FindAssets() {
    const fs::path place = ContentFolder() / "assets";
    if (fs::is_directory(place)) return place;
    const std::string named = Files::ReadText(place).value_or("");
    const fs::path folder = named.substr(0, named.find('\n'));
    if (fs::is_directory(folder)) return folder;
    Log::Error(
        "The game's authored files are missing: there is no folder " + place.native() +
        (folder.empty() ? "" : ", and none at " + folder.native() + ", which a file in its place names"));
    return place;
}

}

const fs::path& ContentFolder() {
    static const fs::path folder = FindContent();
    return folder;
}

const fs::path& AssetsFolder() {
    static const fs::path folder = FindAssets();
    return folder;
}

std::optional<std::string> ReadPackagedText(const std::string& path) {
    return Files::ReadText(AssetsFolder() / path);
}

}
