#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Json;

/// Server addresses, keys and build constants from `assets/settings.json`. A key that is not there, or is of
/// another kind, is an error in the log and reads as empty or 0.
class Settings {
public:
    static std::string Text(std::string_view key);
    static std::vector<std::string> Texts(std::string_view key);
    static double Number(std::string_view key);

    /// Replaces the values of the keys that this file has. Throws `std::runtime_error` with file and line
    /// when it cannot be read.
    static void LayOver(const std::filesystem::path& file);
    static void Replace(std::string_view key, const Json& value);
};

}
