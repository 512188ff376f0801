#include "tessary/avatar/AvatarData.h"

#include "quillory/base/saved_data/Saved.h"

namespace Tessary::Avatar {

namespace {
Quillory::Saved<AvatarType> avatarType{std::string(AvatarData::AVATAR_TYPE_SAVE_DATA_KEY)};
}

bool AvatarData::TryGetAvatarType(AvatarType& chosenType) {
    chosenType = avatarType;
    return chosenType != AvatarType::Undefined;
}

void AvatarData::SetAvatarType(AvatarType newType) {
    avatarType = newType;
}

}
