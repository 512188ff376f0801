#include "tessary/shared/animation/SpineAnimationsController.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/time/Time.h"

namespace Tessary::Shared {

void SpineTrack::SetAnimation(engine::TrackEntryRef entry) {
    if (!entry) return;
    track = std::move(entry);
    track->timeScale = timeScale;
}

void SpineTrack::Pause() {
    track->timeScale = 0;
}

void SpineTrack::ContinueT() {
    track->timeScale = timeScale;
}

void SpineTrack::SetTimeScale(float scale) {
    timeScale = scale;
    track->timeScale = scale;
}

engine::SkeletonRenderer* SpineAnimationsController::SkeletonAnimation() const {
    return dynamic_cast<engine::SkeletonRenderer*>(skeleton.Get());
}

SpineTrack& SpineAnimationsController::GetTrackByIndex(int index) {
    const auto [found, isNew] = tracks.try_emplace(index, index);
    if (isNew) found->second.SetAnimation(skeleton->Animations().QueueEmpty(index, 0, 0));
    return found->second;
}

engine::TrackEntryRef SpineAnimationsController::PlayAnimation(std::string_view name, int track, bool loop,
                                                               float endTime) {
    auto entry = PlayAnimation(name, track, loop);
    if (entry && endTime > 0) entry->SetAnimationEnd(endTime);
    return entry;
}

engine::TrackEntryRef SpineAnimationsController::PlayAnimation(std::string_view name, int track, bool loop,
                                                               Action onComplete) {
    SpineTrack& record = GetTrackByIndex(track);
    auto entry = skeleton->Animations().Play(name, track, loop);
    record.SetAnimation(entry);
    if (entry && onComplete) entry->OnComplete.Add(std::move(onComplete));
    return entry;
}

engine::TrackEntryRef SpineAnimationsController::AddToPlaySequence(std::string_view name, int track,
                                                                   bool loop, float delay) {
    GetTrackByIndex(track);
    return skeleton->Animations().Queue(name, track, loop, delay);
}

void SpineAnimationsController::ClearTrack(SpineTrack& track) {
    skeleton->Animations().Clear(track.Index());
    track.SetAnimation(skeleton->Animations().QueueEmpty(track.Index(), 0, 0));
}

void SpineAnimationsController::ResetTrack(SpineTrack& track) {
    skeleton->Animations().Clear(track.Index());
    skeleton->SetToSetupPose();
    skeleton->Update(engine::Time::Delta());
    track.SetAnimation(skeleton->Animations().QueueEmpty(track.Index(), 0, 0));
}

}
