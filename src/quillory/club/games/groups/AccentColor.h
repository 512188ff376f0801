#pragma once
#include <optional>
#include <string_view>

#include "engine/maths/Maths.h"

namespace Quillory::Subscription {

/// Reads a colour as web pages write it: "#f80", "#ff8800", either with an alpha, or a common name.
std::optional<engine::Color> AccentColor(std::string_view text);

}
