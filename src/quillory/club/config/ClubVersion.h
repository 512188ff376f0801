#pragma once

namespace Quillory::Subscription {

inline constexpr const char* CLUB_VERSION = "3.1.39";

}
