#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/FreshFile.h"
#include "engine/text/DateTime.h"

namespace engine {

/// Where the game keeps what it remembers. The saved game has the persistent folder to itself and may empty
/// it; preferences and the stand-ins of native code lie beside it.
class DataFolder {
public:
    /// Before anything was read or written. Without it the folder is `tessary` among the user's application
    /// data.
    static void Set(const std::filesystem::path& folder);
    static const std::filesystem::path& Get();
    static const std::filesystem::path& Persistent();
};

/// What the game does with files. From any thread. What cannot be done throws
/// `std::filesystem::filesystem_error`, which names the file and the reason.
class Files {
public:
    /// Nothing when there is no such file.
    static std::optional<std::string> Read(const std::filesystem::path& path);
    /// The same without a byte-order mark.
    static std::optional<std::string> ReadText(const std::filesystem::path& path);
    /// Into a file beside it, which then takes its place: whoever reads, and whatever ends the game or the
    /// phone, finds the old or the new file whole.
    static void Write(const std::filesystem::path& path, std::string_view contents);
    static void Append(const std::filesystem::path& path, std::string_view contents);

    /// `fresh` takes the place of `main`, which becomes `backup`. There is a whole `main` at every moment.
    static void Replace(const std::filesystem::path& fresh, const std::filesystem::path& main,
                        const std::filesystem::path& backup);
    enum class IfThere { Fail, Overwrite };
    static void Copy(const std::filesystem::path& from, const std::filesystem::path& to, IfThere ifThere);
    /// A file, or a folder with everything in it. What is not there is no error.
    static void Delete(const std::filesystem::path& path);

    enum class Depth { Direct, All };
    /// Full paths sorted by name, each folder before its contents. Links are listed, not followed.
    static std::vector<std::filesystem::path> List(const std::filesystem::path& folder,
                                                   Depth depth = Depth::All);

    /// On the device's clock. Where the file system keeps none, when the file was last written.
    static DateTime CreationTime(const std::filesystem::path& path);
    static void SetLastWriteTime(const std::filesystem::path& path, const DateTime& time);
};

}
