#include "engine/animation/AnimationState.h"

#include <cmath>

#include "engine/animation/SkeletonData.h"
#include "engine/log/Log.h"

namespace engine {

namespace {

/// As for all clocks of the game: what is due within a microsecond is due.
constexpr double Tolerance = 1e-6;
/// More entries than this don't fade on one track at a time.
constexpr std::size_t MostFading = 4;

const std::shared_ptr<const Animation>& EmptyAnimation() {
    static const std::shared_ptr<const Animation> empty = std::make_shared<Animation>();
    return empty;
}

}

void TrackEntry::SetTrackTime(float seconds) {
    finishedLoops = isLooping && end > 0 ? std::floor(seconds / end) * end : 0;
    time = seconds - finishedLoops;
    if (time < end) hasCompleted = false;
}

void TrackEntry::Silence() {
    isSilenced = true;
    OnStart.Clear();
    OnComplete.Clear();
    OnEvent.Clear();
}

detail::OutcomeAwaiter<bool> operator co_await(const std::shared_ptr<TrackEntry>& entry) {
    Answer<> ended;
    if (entry && entry->hasCompleted && !entry->isLooping) {
        const Action call = ended;
        call();
    } else if (entry && !entry->isSilenced) {
        entry->OnComplete.Add(ended);
    }
    return ended.operator co_await();
}

AnimationState::AnimationState(std::shared_ptr<const SkeletonData> data) : data(std::move(data)) {}

// --- what plays ----------------------------------------------------------------------------------

TrackEntryRef AnimationState::Play(std::string_view name, int track, bool loop) {
    TrackEntryRef entry = Make(name, track, loop);
    if (!entry) return nullptr;
    Track& played = TrackAt(track);
    Drop(played);
    Begin(played, entry);
    return entry;
}

TrackEntryRef AnimationState::Queue(std::string_view name, int track, bool loop, float delay) {
    auto entry = Make(name, track, loop);
    return entry ? Enqueue(std::move(entry), delay) : nullptr;
}

TrackEntryRef AnimationState::QueueEmpty(int track, float mix, float delay) {
    auto entry = std::make_shared<TrackEntry>();
    entry->animation = EmptyAnimation();
    entry->track = track;
    entry->mixLength = mix;
    return Enqueue(std::move(entry), delay);
}

TrackEntryRef AnimationState::Make(std::string_view name, int track, bool loop) const {
    auto animation = data->FindAnimation(name);
    if (!animation) {
        Log::Error("The rig \"" + data->AssetPath() + "\" has no animation \"" + std::string(name) + "\"");
        return nullptr;
    }
    auto entry = std::make_shared<TrackEntry>();
    entry->end = animation->length;
    entry->animation = std::move(animation);
    entry->track = track;
    entry->isLooping = loop;
    entry->mixLength = mixTime;
    return entry;
}

AnimationState::Track& AnimationState::TrackAt(int number) {
    const auto index = static_cast<std::size_t>(std::max(number, 0));
    if (tracks.size() <= index) tracks.resize(index + 1);
    return tracks[index];
}

TrackEntryRef AnimationState::Current(int number) const {
    if (number < 0 || static_cast<std::size_t>(number) >= tracks.size()) return nullptr;
    const Track& track = tracks[static_cast<std::size_t>(number)];
    if (track.isLeft) return track.placeholder;
    return track.entries.empty() ? nullptr : track.entries.back();
}

/// Nothing on the track calls back any more, and nothing that was queued will play.
void AnimationState::Drop(Track& track) {
    for (const auto& entry : track.entries) entry->Silence();
    for (const auto& entry : track.queue) entry->Silence();
    track.queue.clear();
}

TrackEntryRef AnimationState::Enqueue(TrackEntryRef entry, float delay) {
    Track& track = TrackAt(entry->track);
    entry->delay = std::max(delay, 0.0f);
    if (!track.Playing() && track.queue.empty() && entry->delay == 0) {
        Begin(track, entry);
    } else {
        track.queue.push_back(entry);
    }
    return entry;
}

void AnimationState::Begin(Track& track, const TrackEntryRef& entry) {
    const bool isNothing = entry->animation == EmptyAnimation();
    if (track.isLeft && isNothing && entry->mixLength == 0) {
        track.placeholder = entry;
        return;
    }
    track.isLeft = false;
    track.placeholder = nullptr;
    if (!wasShown) entry->mixLength = 0;
    if (!track.entries.empty() && !track.entries.back()->wasShown) track.entries.pop_back();
    if (track.entries.size() >= MostFading) track.entries.erase(track.entries.begin());
    for (const auto& fading : track.entries) fading->isFading = true;
    track.entries.push_back(entry);
}

void AnimationState::Clear(int number) {
    Track& track = TrackAt(number);
    Drop(track);
    for (const auto& entry : track.entries) entry->isFrozen = true;
    track.placeholder = nullptr;
    track.isLeft = true;
}

void AnimationState::ClearAll() {
    for (std::size_t i = 0; i < tracks.size(); ++i) Clear(static_cast<int>(i));
}

void AnimationState::ForgetLeftPoses() {
    for (Track& track : tracks) {
        if (!track.isLeft) continue;
        track.entries.clear();
        if (track.placeholder) track.entries.push_back(std::move(track.placeholder));
        track.placeholder = nullptr;
        track.isLeft = false;
    }
}

// --- time ----------------------------------------------------------------------------------------

void AnimationState::Advance(float seconds) {
    for (std::size_t i = 0; i < tracks.size(); ++i) AdvanceTrack(tracks[i], double{seconds} * timeScale);
    CallBack();
}

void AnimationState::AdvanceTrack(Track& track, double seconds) {
    for (const auto& entry : track.entries) {
        if (entry->isFading) AdvanceEntry(entry, seconds);
        entry->mixed += static_cast<float>(seconds);
    }
    bool isWaiting = false;
    while (!track.queue.empty() && !isWaiting) {
        const auto rest = AdvanceToQueued(track, seconds);
        isWaiting = !rest;
        if (isWaiting) break;
        seconds = *rest;
        const TrackEntryRef next = track.queue.front();
        track.queue.pop_front();
        Begin(track, next);
    }
    if (!isWaiting && track.Playing()) AdvanceEntry(track.entries.back(), seconds);

    // What lies under a fully mixed entry is done with.
    auto& entries = track.entries;
    for (std::size_t i = entries.size(); i-- > 1;) {
        if (entries[i]->Weight() < 1) continue;
        entries.erase(entries.begin(), entries.begin() + static_cast<std::ptrdiff_t>(i));
        break;
    }
}

std::optional<double> AnimationState::AdvanceToQueued(Track& track, double seconds) {
    TrackEntry& next = *track.queue.front();
    const TrackEntryRef current = track.Playing() ? track.entries.back() : nullptr;
    if (current && !next.isDue) {
        const double missing = std::max(current->end - current->time, 0.0);
        if (missing > seconds * current->timeScale + Tolerance) {
            AdvanceEntry(current, seconds);
            return {};
        }
        const double needed = current->timeScale > 0 ? std::min(missing / current->timeScale, seconds) : 0;
        AdvanceEntry(current, needed);
        seconds -= needed;
    }
    next.isDue = true;
    const double waited = std::min(next.delay, seconds);
    if (current) AdvanceEntry(current, waited);
    next.delay -= waited;
    if (next.delay > Tolerance) return {};
    return seconds - waited;
}

void AnimationState::AdvanceEntry(const TrackEntryRef& entry, double seconds) {
    if (entry->isFrozen) return;
    if (!entry->hasStarted) notices.push_back({Notice::Kind::Start, entry});
    entry->hasStarted = true;

    double rest = seconds * entry->timeScale;
    if (rest <= 0) return;
    const double end = entry->end;
    while (entry->time + rest + Tolerance >= end && (entry->isLooping || !entry->hasCompleted)) {
        CollectEvents(entry, entry->time, end, true);
        if (!entry->isFading) notices.push_back({Notice::Kind::Complete, entry});
        entry->hasCompleted = true;
        if (!entry->isLooping || end <= 0) break;
        rest = std::max(rest - std::max(end - entry->time, 0.0), 0.0);
        entry->finishedLoops += end;
        entry->time = 0;
    }
    if (entry->isLooping || !entry->hasCompleted)
        CollectEvents(entry, entry->time, entry->time + rest, false);
    entry->time += rest;
}

void AnimationState::CollectEvents(const TrackEntryRef& entry, double from, double to, bool withEnd) {
    if (entry->isFading) return;
    for (const Animation::EventKey& event : entry->animation->events)
        if (event.time >= from && (event.time < to || (withEnd && event.time <= to + Tolerance)))
            notices.push_back({Notice::Kind::Event, entry, event.name});
}

void AnimationState::CallBack() {
    if (isCallingBack) return;  // a callback advanced the skeleton: the loop below has its turn after it
    isCallingBack = true;
    while (!notices.empty()) {
        const Notice notice = std::move(notices.front());
        notices.pop_front();
        TrackEntry& entry = *notice.entry;
        if (entry.isSilenced) continue;
        Guarded("The animation " + entry.Name(), [&] {
            switch (notice.kind) {
                case Notice::Kind::Start:
                    entry.OnStart();
                    break;
                case Notice::Kind::Event:
                    entry.OnEvent(notice.event);
                    if (!entry.isSilenced) OnEvent(entry, notice.event);
                    break;
                case Notice::Kind::Complete:
                    entry.OnComplete();
                    if (!entry.isSilenced) OnComplete(entry);
                    break;
            }
        });
    }
    isCallingBack = false;
}

// --- pose ----------------------------------------------------------------------------------------

void AnimationState::Apply(SkeletonPose& pose) {
    for (const Track& track : tracks) ApplyTrack(track, pose);
    wasShown = true;
}

void AnimationState::ApplyTrack(const Track& track, SkeletonPose& pose) {
    if (track.entries.empty()) return;
    for (const auto& entry : track.entries) entry->wasShown = true;
    if (track.entries.size() == 1 && track.entries.front()->Weight() == 1) {
        track.entries.front()->animation->Apply(pose, track.entries.front()->AnimationTime());
        return;
    }
    // Each entry is posed on what lower tracks show, and then mixed over those that fade.
    below = pose;
    for (const auto& entry : track.entries) {
        target = below;
        entry->animation->Apply(target, entry->AnimationTime());
        Blend(pose, target, entry->Weight());
    }
}

}
