#include "tessary/avatar/skins/AvatarSkinsData.h"

#include <algorithm>

#include "engine/animation/SkeletonData.h"
#include "engine/drawing/Material.h"

namespace Tessary::Avatar::Skins {

namespace {
const engine::RegisteredData<AvatarSkinsData> registered{"AvatarSkinsData"};
}

void AvatarSkins::Fields(engine::FieldVisitor& field) {
    field("avatarType", avatarType);
    field("skins", skins);
    field("sourceMaterials", sourceMaterials);
}

void AvatarSkinsData::Fields(engine::FieldVisitor& field) {
    field("skeletonDataAsset", skeletonDataAsset);
    field("skins", skins);
    field("defaultSourceMaterials", defaultSourceMaterials);
}

const AvatarSkins* AvatarSkinsData::GetAvatarSkins(AvatarType avatarType) const {
    const auto found = std::ranges::find(skins, avatarType, &AvatarSkins::AvatarType);
    return found == skins.end() ? nullptr : &*found;
}

std::vector<Asset<engine::Material>> AvatarSkinsData::GetSourceMaterials(AvatarType avatarType) const {
    std::vector<Asset<engine::Material>> materials = defaultSourceMaterials;
    if (const AvatarSkins* worn = GetAvatarSkins(avatarType))
        materials.insert(materials.end(), worn->SourceMaterials().begin(), worn->SourceMaterials().end());
    return materials;
}

}
