#pragma once
#include <optional>

#include "engine/objects/routines/Tween.h"
#include "tessary/shared/animation/SpineAnimationsController.h"
#include "tessary/Tessary.h"

namespace engine {
class SkeletonRenderer;
}

namespace Tessary::Dollhouse {

/// How the flying chest looks: its wings beat, and it gives way under a finger.
class RewardChestAnimationsController : public Component {
public:
    /// Once, while the chest has its full size.
    void Init();
    void Show(float time, Action callback);
    /// Without time it is gone at once.
    void Hide(float time, Action callback = {});
    void ScaleDown();
    void ResetScale();
    void PlayIdleAnimation(bool isLeft);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SkeletonRenderer> skeletonAnimation;
    std::string idleAnim;
    std::string idleLeftAnim;

    std::optional<Shared::SpineAnimationsController> animController;
    engine::TweenSlot scaleTweenId;
    vec3 initScale{1};
};

}
