#pragma once
#include "tessary/shared/animation/AnimationReference.h"
#include "tessary/shared/animation/SpineAnimationsController.h"

namespace Tessary::Shared {

/// Plays the animations of a data asset on one skeleton, by the game's names.
template <class TAnim, class TData>
class AnimationsControllerBase : public engine::Referable {
public:
    /// Each gives nothing when nothing was played.
    virtual engine::TrackEntryRef PlayAnimation(TAnim anim, bool loop, float endTime) = 0;
    virtual engine::TrackEntryRef PlayAnimation(TAnim anim, bool loop, Action onComplete = {}) = 0;
    virtual engine::TrackEntryRef AddToPlaySequence(TAnim anim, bool loop, float delay) = 0;

    SpineTrack& GetTrackByIndex(AnimationTrack track) {
        return animController.GetTrackByIndex(static_cast<int>(track));
    }
    void SetTimeScale(AnimationTrack track, float scale) { GetTrackByIndex(track).SetTimeScale(scale); }
    void ClearTrack(AnimationTrack track) { animController.ClearTrack(GetTrackByIndex(track)); }
    virtual void ResetTrack(AnimationTrack track) { animController.ResetTrack(GetTrackByIndex(track)); }

    /// Nothing when the skeleton belongs to the user interface.
    engine::SkeletonRenderer* GetSkeletonAnimation() const { return animController.SkeletonAnimation(); }
    SceneObject& SkeletonObject() const { return animController.Skeleton().Host(); }

protected:
    AnimationsControllerBase(engine::AnimatedSkeleton& skeleton, Asset<TData> data)
        : animController(skeleton), animationsData(std::move(data)) {
        skeleton.Initialize();
    }

    /// The first one of that name; nothing, and a line in the log, without any.
    const typename TData::Reference* TryGetAnimationData(TAnim anim) const {
        if (const auto* found = animationsData->FindAnimation(anim)) return found;
        engine::Log::Error("Animation does not exist: " + std::string(engine::NameOf(anim)));
        return nullptr;
    }

    SpineAnimationsController animController;
    Asset<TData> animationsData;
};

}
