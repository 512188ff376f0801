/*
 * Carries out file operations with the standard library, and with system calls for what that
 * lacks: syncing, creation times and setting a write time alone. `Write` leaves the work to
 * `FreshFile`, while `Replace` prepares a backup under a passing name and then renames. Failures
 * end as `filesystem_error`, either from the library itself or from `Fail`, which takes the reason
 * from `errno`; hence some methods clear `errno` first.
 */
#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <memory>

namespace fs = std::filesystem;

namespace engine {

namespace {

// A stream can fail without setting `errno`. The code 0 would mean success, so `EIO` is reported
// then.
[[noreturn]] void Fail(const char* action, const fs::path& path) {
    throw fs::filesystem_error(action, path, std::error_code(errno ? errno : EIO, std::generic_category()));
}

/// Without this a phone that loses its power may find the new name on an empty file.
void SyncToDisk(const fs::path& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    const bool isSynced = file >= 0 && fsync(file) == 0;
    // `close` may change `errno`, and `Fail` needs the reason that `open` or `fsync` gave.
    const int reason = errno;
    if (file >= 0) close(file);
    errno = reason;
    if (!isSynced) Fail("cannot sync", path);
}

void ListInto(const fs::path& folder, Files::Depth depth, std::vector<fs::path>& all) {
    // Fetches the whole folder before descending, so that it can be sorted and no folder stays
    // open during the recursion.
    std::vector<fs::directory_entry> entries(fs::directory_iterator(folder), {});
    std::ranges::sort(entries, {}, [](const auto& entry) { return entry.path().filename().native(); });
    for (const auto& entry : entries) {
        all.push_back(entry.path());
        // `is_directory` follows links, so a link to a folder above would otherwise be walked
        // again and again.
        if (depth == Files::Depth::All && entry.is_directory() && !entry.is_symlink())
            ListInto(entry, depth, all);
    }
}

}

std::optional<std::string> Files::Read(const fs::path& path) {
    errno = 0;
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), &std::fclose);
    if (!file && errno == ENOENT) return {};
    if (!file) Fail("cannot open", path);

    std::string contents;
    std::array<char, 65536> part;
    while (const std::size_t length = std::fread(part.data(), 1, part.size(), file.get()))
        contents.append(part.data(), length);
    // `fread` returns 0 at the end and on an error alike; this tells them apart.
    if (std::ferror(file.get())) Fail("cannot read", path);
    return contents;
}

std::optional<std::string> Files::ReadText(const fs::path& path) {
    auto text = Read(path);
    if (text && text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);
    return text;
}

void Files::Write(const fs::path& path, std::string_view contents) {
    FreshFile file(path);
    file.Write(contents);
    file.Finish();
}

void Files::Append(const fs::path& path, std::string_view contents) {
    errno = 0;
    std::ofstream file(path, std::ios::binary | std::ios::app);
    file.write(contents.data(), static_cast<std::streamsize>(contents.size()));
    file.close();
    // Tested after `close`, which writes what is still buffered and so may be the step that fails.
    if (!file) Fail("cannot write", path);
}

void Files::Replace(const fs::path& fresh, const fs::path& main, const fs::path& backup) {
    if (!fs::exists(fresh)) {
        errno = ENOENT;
        Fail("cannot replace by a missing file", fresh);
    }
    SyncToDisk(fresh);
    // The backup is a second name of the old file, so that `main` is there until the new one takes the name
    // over.
    const fs::path kept = fs::path(backup) += ".part";
    // One left by an interrupted call would make both the link and the copy fail.
    fs::remove(kept);
    std::error_code hasNoLinks;
    fs::create_hard_link(main, kept, hasNoLinks);
    // Also reached when `main` is missing; then the copy throws, and `fresh` and the old backup
    // stay as they were.
    if (hasNoLinks) Copy(main, kept, IfThere::Fail);
    fs::rename(kept, backup);
    fs::remove(kept);  // a rename between two names of one file does nothing
    fs::rename(fresh, main);
}

void Files::Copy(const fs::path& from, const fs::path& to, IfThere ifThere) {
    const bool mayOverwrite = ifThere == IfThere::Overwrite;
    fs::copy_file(from, to, mayOverwrite ? fs::copy_options::overwrite_existing : fs::copy_options::none);
    SyncToDisk(to);
}

void Files::Delete(const fs::path& path) {
    fs::remove_all(path);
}

std::vector<fs::path> Files::List(const fs::path& folder, Depth depth) {
    std::vector<fs::path> all;
    ListInto(folder, depth, all);
    return all;
}

DateTime Files::CreationTime(const fs::path& path) {
    struct statx facts{};
    if (statx(AT_FDCWD, path.c_str(), 0, STATX_BTIME | STATX_MTIME, &facts) != 0)
        Fail("cannot read the time of", path);
    // The mask tells which times the file system really gave.
    const auto& time = facts.stx_mask & STATX_BTIME ? facts.stx_btime : facts.stx_mtime;
    return DateTime::FromUnix(static_cast<double>(time.tv_sec)).AddSeconds(time.tv_nsec * 1e-9).ToLocal();
}

void Files::SetLastWriteTime(const fs::path& path, const DateTime& time) {
    const double seconds = time.ToUnix();
    // The first entry is the access time, which stays as it is.
    timespec times[] = {{0, UTIME_OMIT}, {}};
    // Rounds down, as the nanoseconds must not be negative: -0.25 becomes -1 second and 750000000
    // nanoseconds.
    times[1].tv_sec = static_cast<time_t>(std::floor(seconds));
    times[1].tv_nsec = static_cast<long>((seconds - std::floor(seconds)) * 1e9);
    if (utimensat(AT_FDCWD, path.c_str(), times, 0) != 0) Fail("cannot set the time of", path);
}

}
