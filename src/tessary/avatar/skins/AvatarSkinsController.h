#pragma once
#include "tessary/shared/world/AvatarType.h"
#include "tessary/Tessary.h"

namespace engine {
class AnimatedSkeleton;
}

namespace Tessary::Avatar::Skins {

class AvatarSkinsData;

/// Dresses an avatar's skeleton.
class AvatarSkinsController : public Component {
public:
    void Init(AvatarType avatarType, engine::AnimatedSkeleton& skeleton) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    Asset<AvatarSkinsData> skinsData;
};

}
