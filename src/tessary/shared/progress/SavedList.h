#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace Tessary::Shared {

constexpr char SAVEDATA_SEPARATOR = '|';

/// The elements of a saved list or record. An empty text has one, which is empty.
inline std::vector<std::string> SplitSaved(std::string_view text, char separator = SAVEDATA_SEPARATOR) {
    std::vector<std::string> parts;
    while (true) {
        const std::size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

inline std::string JoinSaved(const std::vector<std::string>& parts, char separator = SAVEDATA_SEPARATOR) {
    std::string text;
    for (const std::string& part : parts) {
        if (&part != &parts.front()) text += separator;
        text += part;
    }
    return text;
}

/// Every element only where it comes first.
inline std::vector<std::string> WithoutRepeats(const std::vector<std::string>& parts) {
    std::vector<std::string> once;
    for (const std::string& part : parts)
        if (std::find(once.begin(), once.end(), part) == once.end()) once.push_back(part);
    return once;
}

}
