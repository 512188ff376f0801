#pragma once
#include <string>

/// A path as one word for the shell, whatever the path holds.
inline std::string Quoted(std::string path) {
    constexpr const char* Quote = R"('\'')";
    for (std::size_t at = 0; (at = path.find('\'', at)) != path.npos; at += 4) path.replace(at, 1, Quote);
    return "'" + path + "'";
}
