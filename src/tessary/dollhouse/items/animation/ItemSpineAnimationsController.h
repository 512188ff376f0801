#pragma once
#include "engine/animation/AnimationState.h"
#include "tessary/dollhouse/items/animation/ItemAnimationsBase.h"
#include "tessary/shared/animation/SpineAnimationsController.h"

namespace Tessary::Dollhouse {

/// For items that are skeletons. Everything plays on one track.
class ItemSpineAnimationsController : public ItemAnimationsBase {
public:
    /// Back to how it was drawn.
    void ResetAnimations();
    void Pause() override;
    void Resume() override;
    /// Shows at once.
    void SetSkin(const std::string& skinName);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

    /// The callback comes at the end, of a looping animation at the end of each loop. Gives nothing for an
    /// unknown name.
    engine::TrackEntryRef PlayAnimation(const std::string& name, bool loop, Action onComplete = {});

    Ref<engine::SkeletonRenderer> skeletonAnimation;

private:
    std::optional<Shared::SpineAnimationsController> animController;
};

}
