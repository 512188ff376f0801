#pragma once
#include <optional>

#include "engine/objects/routines/Tween.h"
#include "tessary/shared/animation/SpineAnimationsController.h"

namespace engine {
class AudioClip;
class SkeletonGraphic;
}

namespace Tessary::Shared {

class AudioObject;

/// The reward chest of the collection view: it can hardly wait, and then it opens.
class RewardChestAnimationsControllerUI : public Component {
public:
    /// Once, while the chest has its full size.
    void Init();
    void Show(float time);
    void Hide(float time);

    void PlayIdleAnimation();
    /// It moves on in silence.
    void StopIdleSfx();
    /// Calls back when the chest is open; it stays so.
    void PlayOpenAnimation(Action callback);
    void PlayAnimation(const std::string& name, bool loop, Action callback);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDestroy() override { StopIdleSfx(); }

private:
    Ref<engine::SkeletonGraphic> skeletonGraphic;
    std::string idleAnim;
    std::string openAnim;
    std::string openIdleAnim;
    Asset<engine::AudioClip> idleSfx;
    Asset<engine::AudioClip> openSfx;

    std::optional<SpineAnimationsController> animController;
    Ref<AudioObject> idleAudioObject;
    engine::TweenSlot scaleTweenId;
    vec3 initScale{1};
};

}
