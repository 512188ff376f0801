#pragma once
#include "engine/objects/authored/DataAsset.h"
#include "tessary/shared/world/AvatarType.h"
#include "tessary/Tessary.h"

namespace engine {
class SkeletonData;
}

namespace Tessary::Avatar::Skins {

/// What one of the two wears: skins of the rig, laid over each other in this order.
class AvatarSkins {
public:
    Tessary::AvatarType AvatarType() const { return avatarType; }
    const std::vector<std::string>& Skins() const { return skins; }

    void Fields(engine::FieldVisitor& field);

private:
    Tessary::AvatarType avatarType = Tessary::AvatarType::Undefined;
    std::vector<std::string> skins;
};

class AvatarSkinsData : public engine::DataAsset {
public:
    /// Nothing for one who has none.
    const AvatarSkins* GetAvatarSkins(AvatarType avatarType) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// The rig to which the skins belong.
    Asset<engine::SkeletonData> skeletonDataAsset;
    std::vector<AvatarSkins> skins;
};

}
