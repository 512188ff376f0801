#pragma once

namespace Tessary::Dollhouse::Rooms {

enum class DollhouseRoomType { ColorRoom, Kitchen, SpaceRoom, Bathroom, Beach, GothicRoom, VegetablesRoom };

}
