#pragma once
#include <map>
#include <string_view>

#include "engine/animation/AnimatedSkeleton.h"
#include "tessary/Tessary.h"

namespace engine {
class SkeletonRenderer;
}

namespace Tessary::Shared {

/// One track of a skeleton and the speed that every animation on it gets.
class SpineTrack {
public:
    explicit SpineTrack(int index) : index(index) {}

    int Index() const { return index; }
    const engine::TrackEntryRef& Entry() const { return track; }

    /// An entry that is nothing changes nothing.
    void SetAnimation(engine::TrackEntryRef entry);
    /// Until `ContinueT`, or until the track plays something else.
    void Pause();
    void ContinueT();
    void SetTimeScale(float scale);

private:
    int index;
    float timeScale = 1;
    engine::TrackEntryRef track;
};

/// Plays animations by name on one skeleton, in the world or in the user interface. Unknown names play
/// nothing, give no entry and leave the track as it was.
class SpineAnimationsController {
public:
    explicit SpineAnimationsController(engine::AnimatedSkeleton& skeleton) : skeleton(skeleton) {}

    engine::AnimatedSkeleton& Skeleton() const { return *skeleton; }
    /// Nothing when the skeleton belongs to the user interface.
    engine::SkeletonRenderer* SkeletonAnimation() const;

    SpineTrack& GetTrackByIndex(int index);
    /// With an end time above 0 the animation ends, or begins again, there.
    engine::TrackEntryRef PlayAnimation(std::string_view name, int track, bool loop, float endTime);
    /// The callback comes at the end, of a looping animation at the end of each loop.
    engine::TrackEntryRef PlayAnimation(std::string_view name, int track, bool loop, Action onComplete = {});
    /// Behind what is on the track. It plays at its own speed, whatever the track's is.
    engine::TrackEntryRef AddToPlaySequence(std::string_view name, int track, bool loop, float delay);

    /// The pose stays.
    void ClearTrack(SpineTrack& track);
    /// The pose goes at once; what other tracks play shows again.
    void ResetTrack(SpineTrack& track);

private:
    Ref<engine::AnimatedSkeleton> skeleton;
    std::map<int, SpineTrack> tracks;
};

}
