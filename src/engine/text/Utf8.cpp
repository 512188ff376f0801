/*
 * Checks, reads, writes and measures UTF-8. Decode holds the rules for valid sequences, and IsUtf8
 * and TakeCharacter both rely on it. The UTF-16 functions walk through the text with
 * TakeCharacter, so a byte that belongs to no character counts as one unit.
 */
#include "engine/text/Utf8.h"

namespace engine {

namespace {

std::size_t Units(char32_t character) {
    return character > 0xFFFF ? 2 : 1;
}

/// The length in bytes of the character at the start, 0 if there is none.
std::size_t Decode(std::string_view text, char32_t& character) {
    const auto byte = [&](std::size_t i) -> char32_t { return static_cast<unsigned char>(text[i]); };
    const char32_t first = byte(0);
    if (first < 0x80) {
        character = first;
        return 1;
    }
    const std::size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    // Leaves out bytes that can't begin a character, and texts too short for the reads below.
    if (first < 0xC2 || first > 0xF4 || text.size() < length) return 0;
    // Keeps the first byte's share of the value: 5 bits for two bytes, 4 for three, 3 for four.
    character = first & (0x7Fu >> length);
    for (std::size_t i = 1; i < length; ++i) {
        if ((byte(i) & 0xC0) != 0x80) return 0;
        character = character << 6 | (byte(i) & 0x3F);
    }
    // By length, the smallest value that needs so many bytes. E0 80 AF would give 0x2F, which is
    // below 0x800 and so refused as too long a spelling.
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool isHalfOfPair = character >= 0xD800 && character <= 0xDFFF;
    return character < smallest[length] || character > 0x10FFFF || isHalfOfPair ? 0 : length;
}

}

bool IsUtf8(std::string_view text) {
    while (!text.empty()) {
        char32_t character = 0;
        const std::size_t length = Decode(text, character);
        if (length == 0) return false;
        text.remove_prefix(length);
    }
    return true;
}

void AppendUtf8(std::string& text, char32_t character) {
    const auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    if (character < 0x80) return add(character);
    // 0x20AC takes three bytes: E2 from its top 4 bits, 82 from the next 6 and, in the last line
    // that all longer forms share, AC.
    if (character < 0x800) {
        add(0xC0 | character >> 6);
    } else if (character < 0x10000) {
        add(0xE0 | character >> 12);
        add(0x80 | (character >> 6 & 0x3F));
    } else {
        add(0xF0 | character >> 18);
        add(0x80 | (character >> 12 & 0x3F));
        add(0x80 | (character >> 6 & 0x3F));
    }
    add(0x80 | (character & 0x3F));
}

char32_t TakeCharacter(std::string_view& text) {
    char32_t character = ReplacementCharacter;
    const std::size_t length = Decode(text, character);
    // Going on by one byte after a failure lets loops reach the end, and a valid character right
    // after a stray byte is still found.
    text.remove_prefix(length > 0 ? length : 1);
    return length > 0 ? character : ReplacementCharacter;
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t units = 0;
    while (!text.empty()) units += Units(TakeCharacter(text));
    return units;
}

std::string_view CutUtf16(std::string_view text, std::size_t maximumUnits) {
    std::string_view rest = text;
    while (!rest.empty()) {
        // Tries the next character on a copy, so that rest moves only past what fits. With room
        // for 2 units, "a" and a character of two units give just "a".
        std::string_view next = rest;
        const std::size_t units = Units(TakeCharacter(next));
        if (units > maximumUnits) break;
        maximumUnits -= units;
        rest = next;
    }
    return text.substr(0, text.size() - rest.size());
}

}
