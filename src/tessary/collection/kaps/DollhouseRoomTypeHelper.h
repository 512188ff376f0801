#pragma once
#include <optional>

#include "tessary/shared/world/DollhouseRoomType.h"

namespace Tessary::Collection {

/// The room after which the running hex level is themed: it chooses the icons of the colours. Nothing outside
/// a level.
class DollhouseRoomTypeHelper {
public:
    static void SetRoomType(DollhouseRoomType newRoomType) { roomType = newRoomType; }
    static void ClearRoomType() { roomType.reset(); }
    static std::optional<DollhouseRoomType> TryGetRoomType() { return roomType; }

private:
    static inline std::optional<DollhouseRoomType> roomType;
};

}
