#include "quillory/club/catalogue/media/MediaTroubles.h"

#include "engine/files/Files.h"
#include "engine/log/Log.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {

fs::path MediaTroubles::Folder() {
    return engine::DataFolder::Persistent() / "subscription/troubles";
}

void MediaTroubles::ForgetOld() {
    fs::create_directories(Folder());
    const auto now = fs::file_time_type::clock::now();
    for (const fs::path& trouble : engine::Files::List(Folder())) {
        const auto age = now - fs::last_write_time(trouble);
        // One from the future was made before somebody set the clock back.
        if (age > std::chrono::days(1) || age < std::chrono::seconds(0)) engine::Files::Delete(trouble);
    }
}

bool MediaTroubles::Know(const std::string& name) {
    return fs::exists(Folder() / name);
}

void MediaTroubles::Remember(const std::string& name) {
    engine::Guarded("a trouble with the club's media", [&] { engine::Files::Write(Folder() / name, ""); });
}

}
