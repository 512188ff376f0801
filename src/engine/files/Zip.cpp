#include "engine/files/Zip.h"

#include <zip.h>

#include <array>

#include "engine/files/Files.h"
#include "engine/files/FreshFile.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

using Archive = std::unique_ptr<zip_t, void (*)(zip_t*)>;

std::string TextOf(int code) {
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const std::string text = zip_error_strerror(&error);
    zip_error_fini(&error);
    return text;
}

zip_t* Open(const fs::path& file, int flags) {
    int code = 0;
    if (zip_t* opened = zip_open(file.c_str(), flags, &code)) return opened;
    throw ZipError(file.native() + ": " + TextOf(code));
}

/// libzip takes nothing for an archive without entries.
[[noreturn]] void FailAsEmpty() {
    throw ZipError("an empty file is no archive");
}

/// Some cards and network folders let nobody set a time.
void KeepTime(const fs::path& file, const DateTime& time) {
    try {
        Files::SetLastWriteTime(file, time);
    } catch (const fs::filesystem_error&) {
        // The contents are what counts.
    }
}

fs::path PlaceBelow(const fs::path& folder, const std::string& name) {
    const fs::path root = fs::absolute(folder).lexically_normal() / "";
    const fs::path place = (root / name).lexically_normal();
    if (!place.native().starts_with(root.native()))
        throw ZipError(name + ": this would lie outside of " + root.native());
    return place;
}

}

ZipArchive::ZipArchive(zip* opened) : archive(opened, &zip_discard) {
    const zip_int64_t count = zip_get_num_entries(opened, 0);
    if (count > MaximumCount)
        throw ZipError("this has more than " + std::to_string(MaximumCount) + " entries");
    std::uint64_t total = 0;
    for (zip_int64_t i = 0; i < count; ++i) {
        zip_stat_t facts;
        const auto index = static_cast<zip_uint64_t>(i);
        if (zip_stat_index(opened, index, 0, &facts) != 0) throw ZipError(zip_strerror(opened));
        if (facts.size > MaximumSize - total) throw ZipError("this would unpack to more than 512 MB");
        total += facts.size;
        entries.push_back(
            {facts.name, DateTime::FromUnix(static_cast<double>(facts.mtime)).ToLocal(), facts.size, index});
    }
}

ZipArchive ZipArchive::FromFile(const fs::path& file) {
    ZipArchive archive(Open(file, ZIP_RDONLY));
    if (fs::file_size(file) == 0) FailAsEmpty();
    return archive;
}

ZipArchive ZipArchive::FromBytes(std::string contents) {
    if (contents.empty()) FailAsEmpty();
    const auto kept = std::make_shared<const std::string>(std::move(contents));
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source = zip_source_buffer_create(kept->data(), kept->size(), 0, &error);
    zip_t* opened = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
    const std::string reason = opened ? "" : zip_error_strerror(&error);
    zip_error_fini(&error);
    if (!opened) {
        zip_source_free(source);
        throw ZipError(reason);
    }
    ZipArchive archive(opened);
    archive.bytes = kept;
    return archive;
}

void ZipArchive::Extract(const Entry& entry, const fs::path& folder, IfThere ifThere) const {
    const fs::path place = PlaceBelow(folder, entry.name);
    fs::create_directories(place.parent_path());
    if (!place.has_filename()) return;
    if (ifThere == IfThere::Fail && fs::exists(place)) throw ZipError(place.native() + " is there already");

    FreshFile file(place);
    Unpack(entry, file);
    file.Finish();
    KeepTime(place, entry.time);
}

void ZipArchive::Unpack(const Entry& entry, FreshFile& file) const {
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> packed(
        zip_fopen_index(archive.get(), entry.index, 0), &zip_fclose);
    if (!packed) throw ZipError(entry.name + ": " + zip_strerror(archive.get()));
    std::array<char, 65536> part;
    std::uint64_t total = 0;
    while (const auto length = zip_fread(packed.get(), part.data(), part.size())) {
        if (length < 0) throw ZipError(entry.name + ": " + zip_file_strerror(packed.get()));
        total += static_cast<std::uint64_t>(length);
        if (total > entry.size) throw ZipError(entry.name + ": this is longer than the archive says");
        file.Write(std::string_view(part.data(), static_cast<std::size_t>(length)));
    }
}

void ZipArchive::ExtractAll(const fs::path& folder, IfThere ifThere) const {
    for (const Entry& entry : entries) Extract(entry, folder, ifThere);
}

void MakeZip(const fs::path& folder, const fs::path& file, ZipLevel level, ZipRoot root) {
    const auto paths = [&] {
        try {
            return Files::List(folder);
        } catch (const fs::filesystem_error& error) {
            throw ZipError(error.what());
        }
    }();

    Archive archive(Open(file, ZIP_CREATE | ZIP_EXCL), &zip_discard);
    const auto check = [&](bool isDone, const fs::path& path) {
        if (!isDone) throw ZipError(path.native() + ": " + zip_strerror(archive.get()));
    };
    const auto addFolder = [&](const fs::path& name) {
        check(zip_dir_add(archive.get(), name.c_str(), ZIP_FL_ENC_UTF_8) >= 0, name);
    };
    const fs::path above = root == ZipRoot::Folder ? fs::canonical(folder).filename() : fs::path();
    if (paths.empty() && !above.empty()) addFolder(above);
    for (const fs::path& path : paths) {
        const fs::path name = above / path.lexically_relative(folder);
        if (fs::is_directory(path)) {
            if (fs::is_empty(path)) addFolder(name);
            continue;
        }
        zip_source_t* source = zip_source_file(archive.get(), path.c_str(), 0, 0);
        const zip_int64_t index =
            source ? zip_file_add(archive.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
        if (index < 0) zip_source_free(source);
        check(index >= 0, path);
        const int method = level == ZipLevel::None ? ZIP_CM_STORE : ZIP_CM_DEFLATE;
        const bool isFastest = level == ZipLevel::Fastest;
        check(
            zip_set_file_compression(archive.get(), static_cast<zip_uint64_t>(index), method, isFastest) == 0,
            path);
    }
    if (zip_get_num_entries(archive.get(), 0) == 0) {
        Files::Write(file,
                     std::string("PK\5\6", 4) + std::string(18, '\0'));  // libzip writes no empty archives
        return;
    }
    // Writes beside the archive's place and moves it there; afterwards nothing is left to discard.
    check(zip_close(archive.get()) == 0, file);
    static_cast<void>(archive.release());
}

}
