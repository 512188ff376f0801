#pragma once
#include <optional>

#include "tessary/dollhouse/rooms/DollhouseRoomType.h"

namespace Tessary::Collection {

/// The room after which the running hex level is themed: it chooses the icons of the colours. Nothing outside
/// a level.
class DollhouseRoomTypeHelper {
public:
    static void SetRoomType(Dollhouse::Rooms::DollhouseRoomType newRoomType) { roomType = newRoomType; }
    static void ClearRoomType() { roomType.reset(); }
    static std::optional<Dollhouse::Rooms::DollhouseRoomType> TryGetRoomType() { return roomType; }

private:
    static inline std::optional<Dollhouse::Rooms::DollhouseRoomType> roomType;
};

}
