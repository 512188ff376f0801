#pragma once
#include <memory>

#include "tessary/shared/animation/characters/AvatarAnimationsController.h"
#include "tessary/shared/world/AvatarType.h"
#include "tessary/Tessary.h"

namespace engine {
class SkeletonRenderer;
}

namespace Tessary::Avatar {

namespace Skins {
class AvatarSkinsController;
}

/// The boy or the girl in a scene, dressed and ready to move.
class AvatarController : public Component {
public:
    /// Once; later calls do nothing.
    void Init();
    /// Before `Init`: afterwards only the voice changes.
    void SetAvatarType(Tessary::AvatarType newType);

    Tessary::AvatarType AvatarType() const { return avatarType; }
    /// After `Init`.
    Shared::AvatarAnimationsController& AnimController() const { return *animController; }
    engine::SkeletonRenderer& SkeletonAnimation() const { return *skeletonAnimation; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SkeletonRenderer> skeletonAnimation;
    Ref<Skins::AvatarSkinsController> skinsController;
    Tessary::AvatarType avatarType = Tessary::AvatarType::Undefined;
    /// Of the avatar's voice.
    float volume = 1;

    std::unique_ptr<Shared::AvatarAnimationsController> animController;
};

}
