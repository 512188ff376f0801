#pragma once
#include <string_view>

namespace Quillory::Subscription {

/// The tabs of the panel. With `Play` the panel is closed, with `None` it is open and shows its menu.
enum class ContentTabType { Play = 0, Profile = 1, ZeruZev = 2, Games = 3, VezaRure = 4, None = 999 };
/// As analytics and messages call them.
std::string_view NameOf(ContentTabType tab);

}
