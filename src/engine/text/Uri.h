#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Everything but letters, digits and `-_.~` becomes `%XX`.
std::string EscapeUriData(std::string_view text);
/// "+" stays "+", and so does a `%` that begins nothing or no UTF-8.
std::string UnescapeUriData(std::string_view text);

}
