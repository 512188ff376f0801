/*
 * Escapes and unescapes the data in addresses and splits an absolute address into its parts.
 * Escaping works byte by byte, while unescaping takes whole runs of escapes, since a character may
 * need several. Uri::Parse cuts the text from both ends and leaves the escapes in the parts as
 * they are.
 */
#include "engine/text/Uri.h"

#include <charconv>

#include "engine/text/Letters.h"
#include "engine/text/Utf8.h"

namespace engine {

namespace {

bool IsUnreserved(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
           std::string_view("-_.~").find(c) != std::string_view::npos;
}

void AppendEscaped(std::string& text, char byte) {
    constexpr char digits[] = "0123456789ABCDEF";
    // Without this a byte such as 0xC3 could be negative and give an index outside the digits.
    const auto value = static_cast<unsigned char>(byte);
    text += '%';
    text += digits[value >> 4];
    text += digits[value & 15];
}

bool IsLetter(char c) {
    return (c | 32) >= 'a' && (c | 32) <= 'z';
}

bool IsScheme(std::string_view text) {
    return !text.empty() && IsLetter(text[0]) && std::ranges::all_of(text, [](char c) {
        return IsLetter(c) || (c >= '0' && c <= '9') || c == '+' || c == '-' || c == '.';
    });
}

// Moves one "%XX" from the text to the bytes, or changes neither. Both digits must be read: "%4G"
// stops after one and fails.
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
        // Gathers the whole run before checking it, because "%C3%A9" is one character and neither
        // byte is UTF-8 alone. If the run as a whole is not UTF-8, it stays as written.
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

std::optional<Uri> Uri::Parse(std::string_view text) {
    const bool hasControls =
        std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) < 0x20 || c == 0x7F; });
    const std::size_t colon = text.find(':');
    // Only the first colon can end the scheme; "a/b:c" fails because a slash can't be part of one.
    if (hasControls || colon == text.npos || !IsScheme(text.substr(0, colon))) return {};
    Uri uri{.scheme = InSmallLetters(text.substr(0, colon))};

    std::string_view rest = text.substr(colon + 1);
    // The fragment goes first, as a "?" within it starts no query. The query goes next, so that a
    // slash in it can't be taken for the path's.
    rest = rest.substr(0, rest.find('#'));
    // Without a "?" this is the end of the text, which leaves the query empty.
    const std::size_t question = std::min(rest.find('?'), rest.size());
    uri.query = rest.substr(question);
    rest = rest.substr(0, question);
    if (rest.starts_with("//")) {
        const std::size_t slash = std::min(rest.find('/', 2), rest.size());
        const std::string_view authority = rest.substr(2, slash - 2);
        // Without an "@" rfind gives npos, and adding 1 wraps to 0, which keeps everything.
        // "me@Host:80" becomes "host:80".
        uri.authority = InSmallLetters(authority.substr(authority.rfind('@') + 1));  // without a user's name
        rest = rest.substr(slash);
    }
    uri.path = rest;
    return uri;
}

}
