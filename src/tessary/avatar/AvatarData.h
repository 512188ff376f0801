#pragma once
#include <string_view>

#include "tessary/shared/world/AvatarType.h"

namespace Tessary::Avatar {

/// The saved choice between boy and girl.
class AvatarData {
public:
    static constexpr std::string_view AVATAR_TYPE_SAVE_DATA_KEY = "AvatarType";

    /// False, and `Undefined`, before anybody was chosen.
    static bool TryGetAvatarType(AvatarType& chosenType);
    static void SetAvatarType(AvatarType newType);
};

}
