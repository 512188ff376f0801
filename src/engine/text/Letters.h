#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Changes A to Z only, whatever the language.
std::string InSmallLetters(std::string_view text);

}
