#pragma once

namespace Tessary {

enum class DollhouseRoomType { ColorRoom, Kitchen, SpaceRoom, Bathroom, Beach, GothicRoom, VegetablesRoom };

}
