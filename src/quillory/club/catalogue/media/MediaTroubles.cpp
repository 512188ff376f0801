#include "quillory/club/catalogue/media/MediaTroubles.h"

#include <fstream>

#include "engine/files/Files.h"
#include "engine/log/Log.h"

namespace fs = std::filesystem;

namespace Quillory::Subscription {

namespace {

/// One from the future was made before somebody set the clock back.
bool IsRecent(const fs::path& trouble) {
    std::error_code isMissing;
    const auto time = fs::last_write_time(trouble, isMissing);
    if (isMissing) return false;
    const auto age = fs::file_time_type::clock::now() - time;
    return age >= std::chrono::seconds(0) && age <= std::chrono::days(1);
}

}

fs::path MediaTroubles::Folder() {
    return engine::DataFolder::Persistent() / "subscription/troubles";
}

void MediaTroubles::ForgetOld() {
    fs::create_directories(Folder());
    for (const fs::path& trouble : engine::Files::List(Folder()))
        if (!IsRecent(trouble)) engine::Files::Delete(trouble);
}

bool MediaTroubles::Know(const std::string& name) {
    return IsRecent(Folder() / name);
}

void MediaTroubles::Remember(const std::string& name) {
    // There is nothing in it that the disk would have to be waited for.
    if (!std::ofstream(Folder() / name)) engine::Log::Warning("Nobody will know of the trouble: " + name);
}

}
