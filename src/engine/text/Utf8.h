#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

constexpr char32_t ReplacementCharacter = 0xFFFD;

bool IsUtf8(std::string_view text);
void AppendUtf8(std::string& text, char32_t character);
/// Takes the first character off a text that is not empty. A byte that belongs to none gives the replacement
/// character.
char32_t TakeCharacter(std::string_view& text);

/// The length that servers and limits count: characters beyond the basic plane count twice.
std::size_t Utf16Length(std::string_view text);
/// The first part of at most so many UTF-16 units. A character is never cut in half.
std::string_view CutUtf16(std::string_view text, std::size_t maximumUnits);

}
