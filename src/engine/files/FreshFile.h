#pragma once
#include <cstdio>
#include <filesystem>
#include <string_view>

namespace engine {

/// What a file that was written is sure to outlast. The second takes its time.
enum class Outlasts { GameEnd, PowerLoss };

/// A file on its way: it takes its place, and that of an older file, once it is complete, or never. From any
/// thread. Errors are `std::filesystem::filesystem_error`s.
class FreshFile {
public:
    explicit FreshFile(std::filesystem::path place);
    ~FreshFile();
    FreshFile(const FreshFile&) = delete;
    FreshFile& operator=(const FreshFile&) = delete;

    void Write(std::string_view part);
    void Finish(Outlasts outlasts = Outlasts::GameEnd);

private:
    const std::filesystem::path place;
    const int number;
    const std::filesystem::path part;
    std::FILE* file;
};

}
