#pragma once
#include <algorithm>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/objects/routines/Answer.h"

namespace engine {

class SkeletonData;

/// One playing (or waiting, or finished) animation on a track. Whoever holds an entry that was replaced can
/// still read it; changing it does nothing then.
class TrackEntry {
public:
    /// Begins to be shown. For an entry that was queued, that is when its turn has come.
    Event<> OnStart;
    /// At the end of every loop, and once at the end of an animation that doesn't loop. Never after the entry
    /// was replaced or cleared.
    Event<> OnComplete;
    /// The name of an event in the animation. Never after the entry was replaced or cleared.
    Event<const std::string&> OnEvent;

    /// 0 pauses.
    float timeScale = 1;

    /// Empty for an empty animation.
    const std::string& Name() const { return animation->name; }
    /// The animation's own length in seconds.
    float Duration() const { return animation->length; }

    /// Where the animation ends, or begins again. Its own length unless something else was set.
    void SetAnimationEnd(float seconds) { end = seconds; }
    /// Seconds since the start, all loops included. What lies before is skipped, not played.
    void SetTrackTime(float seconds);
    /// Seconds since the start of this loop.
    float AnimationTime() const { return std::min(static_cast<float>(time), end); }

private:
    friend class AnimationState;
    friend detail::OutcomeAwaiter<bool> operator co_await(const std::shared_ptr<TrackEntry>& entry);

    /// Calls nobody any more.
    void Silence();
    float Weight() const { return mixLength > 0 ? std::min(mixed / mixLength, 1.0f) : 1; }

    std::shared_ptr<const Animation> animation;
    int track = 0;
    bool isLooping = false;
    float end = 0;
    /// Since the start of this loop. Doubles, since animals idle for hours.
    double time = 0;
    double finishedLoops = 0;

    float mixLength = 0;
    float mixed = 0;
    /// While queued: seconds to wait once the entry before it has ended.
    double delay = 0;
    bool isDue = false;

    bool hasStarted = false;
    bool wasShown = false;
    bool hasCompleted = false;
    /// Replaced or cleared by somebody.
    bool isSilenced = false;
    /// Another one has taken its place; it moves on while it is still seen.
    bool isFading = false;
    /// Its track was cleared: it holds its pose.
    bool isFrozen = false;
};
using TrackEntryRef = std::shared_ptr<TrackEntry>;

/// Waits for the end of an animation, of a looping one for that of its loop: `co_await state.Play("hatch")`.
/// Gives false, a little later, when it was replaced or cleared, when its skeleton went or where there is no
/// entry.
detail::OutcomeAwaiter<bool> operator co_await(const std::shared_ptr<TrackEntry>& entry);

/// Plays the animations of one skeleton on numbered tracks; higher tracks lie over lower ones. Callbacks come
/// while it advances, and may start other animations, clear tracks or destroy the object.
class AnimationState {
public:
    explicit AnimationState(std::shared_ptr<const SkeletonData> data);

    /// Of any entry, after its own.
    Event<TrackEntry&> OnComplete;
    Event<TrackEntry&, const std::string&> OnEvent;

    float timeScale = 1;
    /// Seconds in which one animation turns into the next. The first ones of a fresh skeleton show at once.
    float mixTime = 0.15f;

    /// Replaces what the track plays and what is queued on it. An unknown name is logged, gives no entry and
    /// leaves the track alone.
    TrackEntryRef Play(std::string_view name, int track = 0, bool loop = false);
    /// Behind what is on the track: `delay` seconds after the last entry there has ended (a looping one: its
    /// loop).
    TrackEntryRef Queue(std::string_view name, int track = 0, bool loop = false, float delay = 0);
    /// An animation of nothing: lower tracks and the setup pose come through in `mix` seconds.
    TrackEntryRef QueueEmpty(int track, float mix, float delay);
    /// Ends the track's entries. The pose they left stays until the track plays something or the skeleton is
    /// set to its setup pose.
    void Clear(int track);
    void ClearAll();
    /// Forgets what cleared tracks have left.
    void ForgetLeftPoses();

    /// Nothing on a track without entries.
    TrackEntryRef Current(int track) const;

    /// Moves all tracks on and calls back.
    void Advance(float seconds);
    /// Changes what the animations have keys for.
    void Apply(SkeletonPose& pose);

private:
    struct Track {
        /// The last one is current, those before it fade.
        std::vector<TrackEntryRef> entries;
        std::deque<TrackEntryRef> queue;
        /// Cleared: the entries only hold the pose they left, under this empty one if there is one.
        bool isLeft = false;
        TrackEntryRef placeholder;

        TrackEntry* Playing() const { return isLeft || entries.empty() ? nullptr : entries.back().get(); }
    };
    struct Notice {
        enum class Kind { Start, Event, Complete } kind;
        TrackEntryRef entry;
        std::string event = {};
    };

    /// Nothing, and a line in the log, for an unknown name.
    TrackEntryRef Make(std::string_view name, int track, bool loop) const;
    Track& TrackAt(int number);
    static void Drop(Track& track);
    TrackEntryRef Enqueue(TrackEntryRef entry, float delay);
    void Begin(Track& track, const TrackEntryRef& entry);
    void AdvanceTrack(Track& track, double seconds);
    /// What remains of the seconds when the first of the queue has its turn, nothing if it has to wait on.
    std::optional<double> AdvanceToQueued(Track& track, double seconds);
    void AdvanceEntry(const TrackEntryRef& entry, double seconds);
    void CollectEvents(const TrackEntryRef& entry, double from, double to, bool withEnd);
    void CallBack();
    void ApplyTrack(const Track& track, SkeletonPose& pose);

    std::shared_ptr<const SkeletonData> data;
    std::vector<Track> tracks;
    std::deque<Notice> notices;
    bool isCallingBack = false;
    bool wasShown = false;
    /// Kept to spare allocations.
    SkeletonPose below;
    SkeletonPose target;
};

}
