#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

/// Puts the first value in the place of "{0}", the second in that of "{1}", and so on. Other braces stay.
std::string FillIn(std::string_view pattern, std::initializer_list<std::string_view> values);
/// Puts a value wherever the text has `place`, such as "{email}". What the value itself has stays.
std::string ReplaceAll(std::string text, std::string_view place, std::string_view value);

}
