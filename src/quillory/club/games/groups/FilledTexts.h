#pragma once
#include <algorithm>
#include <initializer_list>
#include <string_view>

namespace Quillory::Subscription::UI {

/// Whether none of the texts is empty or blank: what a game needs to be shown somewhere.
inline bool AreFilled(std::initializer_list<std::string_view> texts) {
    return std::ranges::all_of(
        texts, [](std::string_view text) { return text.find_first_not_of(" \t\r\n") != text.npos; });
}

}
