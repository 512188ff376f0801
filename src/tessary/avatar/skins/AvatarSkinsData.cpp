#include "tessary/avatar/skins/AvatarSkinsData.h"

#include <algorithm>

#include "engine/animation/SkeletonData.h"

namespace Tessary::Avatar::Skins {

namespace {
const engine::RegisteredData<AvatarSkinsData> registered{"AvatarSkinsData"};
}

void AvatarSkins::Fields(engine::FieldVisitor& field) {
    field("avatarType", avatarType);
    field("skins", skins);
}

void AvatarSkinsData::Fields(engine::FieldVisitor& field) {
    field("skeletonDataAsset", skeletonDataAsset);
    field("skins", skins);
}

const AvatarSkins* AvatarSkinsData::GetAvatarSkins(AvatarType avatarType) const {
    const auto found = std::ranges::find(skins, avatarType, &AvatarSkins::AvatarType);
    return found == skins.end() ? nullptr : &*found;
}

}
