#include "quillory/base/files/ZipUtils.h"

#include <iterator>

#include "quillory/base/logging/QuilLogger.h"

using engine::ZipArchive;

namespace Quillory {

bool ZipUtils::Zip(const std::filesystem::path& source_folder_path,
                   const std::filesystem::path& destination_zip_path, engine::ZipLevel compression_level,
                   bool include_base_directory) {
    try {
        engine::MakeZip(source_folder_path, destination_zip_path, compression_level,
                        include_base_directory ? engine::ZipRoot::Folder : engine::ZipRoot::Contents);
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("ZipUtils::Zip, Failed zipping folder with message: ") +
                             error.what());
        return false;
    }
}

bool ZipUtils::Extract(const std::filesystem::path& archive_path,
                       const std::filesystem::path& destination_folder) {
    try {
        ZipArchive::FromFile(archive_path).ExtractAll(destination_folder);
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("ZipUtils::Extract, Failed unzipping archive with message: ") +
                             error.what() + ", Stack: ZipUtils::Extract");
        return false;
    }
}

bool ZipUtils::Extract(std::istream& stream, const std::filesystem::path& destination_folder) {
    try {
        ZipArchive::FromBytes(std::string(std::istreambuf_iterator(stream), {}))
            .ExtractAll(destination_folder);
        return true;
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("ZipUtils::Extract, Failed unzipping archive with message: ") +
                             error.what());
        return false;
    }
}

}
