#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Everything but letters, digits and `-_.~` becomes `%XX`.
std::string EscapeUriData(std::string_view text);
/// "+" stays "+", and so does a `%` that begins nothing or no UTF-8.
std::string UnescapeUriData(std::string_view text);

/// An absolute address in its parts, which are escaped as they came.
struct Uri {
    /// In small letters, as the authority.
    std::string scheme;
    /// The host, with the port if there is one. Empty in "mailto:a@b.c".
    std::string authority;
    std::string path;
    /// With its "?", empty without one.
    std::string query;

    /// Nothing when the text is no absolute address.
    static std::optional<Uri> Parse(std::string_view text);
};

}
