#include "engine/text/Uri.h"

#include <charconv>

#include "engine/text/Utf8.h"

namespace engine {

namespace {

bool IsUnreserved(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
           std::string_view("-_.~").find(c) != std::string_view::npos;
}

void AppendEscaped(std::string& text, char byte) {
    constexpr char digits[] = "0123456789ABCDEF";
    const auto value = static_cast<unsigned char>(byte);
    text += '%';
    text += digits[value >> 4];
    text += digits[value & 15];
}

bool TakeEscaped(std::string_view& text, std::string& bytes) {
    if (text.size() < 3 || text[0] != '%') return false;
    unsigned value = 0;
    if (std::from_chars(text.data() + 1, text.data() + 3, value, 16).ptr != text.data() + 3) return false;
    bytes += static_cast<char>(value);
    text.remove_prefix(3);
    return true;
}

}

std::string EscapeUriData(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        if (IsUnreserved(c)) {
            escaped += c;
        } else {
            AppendEscaped(escaped, c);
        }
    }
    return escaped;
}

std::string UnescapeUriData(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const std::string_view start = text;
        std::string bytes;
        while (TakeEscaped(text, bytes)) {
        }
        if (bytes.empty()) {
            plain += text[0];
            text.remove_prefix(1);
        } else {
            plain += IsUtf8(bytes) ? bytes : std::string(start.substr(0, start.size() - text.size()));
        }
    }
    return plain;
}

}
