/*
 * Decides once where the game's data lies. The first call that asks for a folder takes the one set
 * before, or else a default from the environment, makes it absolute and tries to create it; the
 * result then stays for the whole run.
 */
#include <cstdlib>

#include "engine/files/Files.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

struct Folders {
    fs::path data;
    fs::path persistent;
};

Folders MakeFolders(const fs::path& data) {
    Folders folders{fs::absolute(data).lexically_normal(), {}};
    folders.persistent = folders.data / "persistent";
    // On a disk that takes nothing the game is played all the same. Whoever writes there says what is wrong.
    std::error_code cannotWrite;
    fs::create_directories(folders.persistent, cannotWrite);
    return folders;
}

fs::path DefaultFolder() {
    const auto variable = [](const char* name) {
        const char* value = std::getenv(name);
        return fs::path(value ? value : "");
    };
    // An unset variable gives an empty path, which is not absolute, so the next choice is tried.
    if (const fs::path data = variable("XDG_DATA_HOME"); data.is_absolute()) return data / "tessary";
    if (const fs::path home = variable("HOME"); home.is_absolute()) return home / ".local/share/tessary";
    return fs::temp_directory_path() / "tessary";
}

fs::path& Chosen() {
    static fs::path chosen;
    return chosen;
}

const Folders& Current() {
    static const Folders folders = MakeFolders(Chosen().empty() ? DefaultFolder() : Chosen());
    return folders;
}

}

void DataFolder::Set(const fs::path& folder) {
    // Has no effect on the folders once `Current` has run, as it makes them only once.
    Chosen() = folder;
}

const fs::path& DataFolder::Get() {
    return Current().data;
}

const fs::path& DataFolder::Persistent() {
    return Current().persistent;
}

}
