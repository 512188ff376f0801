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

}

const fs::path& ContentFolder() {
    static const fs::path folder = FindContent();
    return folder;
}

std::optional<std::string> ReadPackagedText(const std::string& path) {
    return Files::ReadText(ContentFolder() / "assets" / path);
}

}
