#pragma once
#include <algorithm>
#include <initializer_list>
#include <stdexcept>
#include <string>

#include "engine/text/Numbers.h"

namespace Quillory::AdMilestones {

/// Numbers of ads seen that have events of their own.
inline constexpr std::initializer_list<int> Lifetime{10, 20, 30, 40, 50};
inline constexpr std::initializer_list<int> FirstDay{2, 4, 6, 8, 10, 15, 20, 25};

/// Throws `std::invalid_argument` when the count is no number.
inline bool IsReached(const std::string& count, std::initializer_list<int> milestones) {
    const auto number = engine::ReadInteger<int>(count);
    if (!number) throw std::invalid_argument("\"" + count + "\" is no number of ads");
    return std::ranges::find(milestones, *number) != milestones.end();
}

}
