#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/text/DateTime.h"

struct zip;

namespace engine {

class FreshFile;

/// A zip archive that is damaged, or that cannot be read or written.
class ZipError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads a zip archive. What is wrong with it throws `ZipError`, what the disk refuses
/// `std::filesystem::filesystem_error`.
class ZipArchive {
public:
    /// In bytes. A small archive can hold more than any phone, so one that unpacks to more is refused.
    static constexpr std::uint64_t MaximumSize = 512 << 20;
    /// Entries take no room in an archive, but time and room on the disk.
    static constexpr int MaximumCount = 10'000;

    struct Entry {
        /// As it is stored, with "/" between folders; a folder ends with one.
        std::string name;
        DateTime time;
        std::uint64_t size = 0;
        std::uint64_t index = 0;
    };

    static ZipArchive FromFile(const std::filesystem::path& file);
    static ZipArchive FromBytes(std::string bytes);

    /// In the order of the archive.
    const std::vector<Entry>& Entries() const { return entries; }

    enum class IfThere { Fail, Overwrite };
    /// Writes all entries below a folder, in their order; those before a failure stay. A file appears whole
    /// or not at all, and an entry that climbs out of the folder is refused.
    void ExtractAll(const std::filesystem::path& folder, IfThere ifThere = IfThere::Fail) const;

private:
    explicit ZipArchive(zip* opened);
    void Extract(const Entry& entry, const std::filesystem::path& folder, IfThere ifThere) const;
    void Unpack(const Entry& entry, FreshFile& file) const;

    std::shared_ptr<const std::string> bytes;
    std::shared_ptr<zip> archive;
    std::vector<Entry> entries;
};

enum class ZipLevel { Optimal, Fastest, None };
enum class ZipRoot { Contents, Folder };

/// Packs everything in a folder; `ZipRoot::Folder` puts the folder's own name above it. The archive appears
/// whole or not at all. Throws `ZipError`, also when there is already a file in its place.
void MakeZip(const std::filesystem::path& folder, const std::filesystem::path& archive,
             ZipLevel level = ZipLevel::Optimal, ZipRoot root = ZipRoot::Contents);

}
