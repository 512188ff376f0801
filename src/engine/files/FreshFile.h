#pragma once
#include <cstdio>
#include <filesystem>
#include <string_view>

namespace engine {

/// A file on its way: it takes its place, and that of an older file, once it is complete, or never. From any
/// thread. Errors are `std::filesystem::filesystem_error`s.
class FreshFile {
public:
    explicit FreshFile(std::filesystem::path place);
    ~FreshFile();
    FreshFile(const FreshFile&) = delete;
    FreshFile& operator=(const FreshFile&) = delete;

    void Write(std::string_view part);
    /// Waits for the disk: after a loss of power, too, either the old or the new file is there.
    void Finish();

private:
    const std::filesystem::path place;
    const int number;
    const std::filesystem::path part;
    std::FILE* file;
};

}
