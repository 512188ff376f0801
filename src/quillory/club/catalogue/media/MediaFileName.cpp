#include "quillory/club/catalogue/media/MediaFileName.h"

#include <charconv>
#include <filesystem>
#include <optional>

#include "engine/text/Placeholders.h"
#include "engine/text/Uri.h"

namespace Quillory::Subscription {

namespace {

constexpr int NO_VERSION = -1;

std::optional<int> ParseWhole(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

}

int GetFileVersion(std::string_view name) {
    const std::string stem = std::filesystem::path(name).stem();
    for (std::size_t begin = 0; begin <= stem.size();) {
        const std::size_t end = std::min(stem.find('_', begin), stem.size());
        const auto number = ParseWhole(std::string_view(stem).substr(begin, end - begin));
        if (number && *number != NO_VERSION) return *number;
        begin = end + 1;
    }
    return NO_VERSION;
}

std::string GetVersionlessName(std::string_view name) {
    return engine::ReplaceAll(std::string(name), std::to_string(GetFileVersion(name)), "");
}

bool IsPlainName(std::string_view name) {
    constexpr std::string_view separators("/\\\0", 3);
    return !name.empty() && name != "." && name != ".." && name.find_first_of(separators) == name.npos;
}

std::string GetFileNameFromLink(std::string_view link) {
    const auto uri = engine::Uri::Parse(link);
    if (!uri) return {};
    const std::string name = uri->path.substr(uri->path.rfind('/') + 1);
    return IsPlainName(name) ? name : std::string();
}

}
