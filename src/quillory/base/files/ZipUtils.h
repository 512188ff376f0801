#pragma once
#include <filesystem>
#include <istream>

#include "engine/files/Zip.h"

namespace Quillory {

/// Packs folders and unpacks archives. What fails is logged and answered with false; files that were unpacked
/// before the failure stay.
class ZipUtils {
public:
    /// With the base directory, the folder's own name is the top level of the archive.
    static bool Zip(const std::filesystem::path& source_folder_path,
                    const std::filesystem::path& destination_zip_path, engine::ZipLevel compression_level,
                    bool include_base_directory);
    /// A file that is already there fails the extraction, and so does an entry that would land outside the
    /// folder.
    static bool Extract(const std::filesystem::path& archive_path,
                        const std::filesystem::path& destination_folder);
    static bool Extract(std::istream& stream, const std::filesystem::path& destination_folder);
};

}
