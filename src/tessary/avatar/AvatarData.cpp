#include "tessary/avatar/AvatarData.h"

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/SavedDataHelper.h"

namespace Tessary::Avatar {

using Quillory::SavedData;

bool AvatarData::TryGetAvatarType(AvatarType& chosenType) {
    if (!avatarType)
        avatarType = static_cast<AvatarType>(Shared::SavedDataHelper::GetInt(AVATAR_TYPE_SAVE_DATA_KEY, 0));
    chosenType = *avatarType;
    return chosenType != AvatarType::Undefined;
}

void AvatarData::SetAvatarType(AvatarType newType) {
    avatarType = newType;
    SavedData::SetInt(AVATAR_TYPE_SAVE_DATA_KEY, static_cast<int>(newType));
}

}
