#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "tessary/shared/animation/AnimationsManager.h"

namespace Tessary::Dollhouse {

constexpr float BLEND_TIME = Shared::AnimationsManager::DEFAULT_ANIMATOR_BLEND_TIME;

void ItemAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimationsBase::Fields(field);
    field("animator", animator);
}

void ItemAnimatorController::Pause() {
    isPaused = true;
    animator->speed = 0;
}

void ItemAnimatorController::Resume() {
    isPaused = false;
    animator->speed = 1;
}

void ItemAnimatorController::PlayAnimation(const std::string& clip, int layer, float normalizedTime) {
    ForgetCompletion();
    animator->Play(clip, layer, normalizedTime);
}

void ItemAnimatorController::PlayAnimation(const std::string& clip, Action callback, int layer,
                                           std::optional<float> customDuration) {
    PlayAnimation(clip, layer);
    CallBackAfter(customDuration.value_or(Length(clip)), std::move(callback));
}

void ItemAnimatorController::CrossFade(const std::string& clip) {
    CrossFade(clip, BLEND_TIME);
}

void ItemAnimatorController::CrossFade(const std::string& clip, Action callback) {
    CrossFade(clip);
    CallBackAfter(Length(clip), std::move(callback));
}

void ItemAnimatorController::CrossFade(const std::string& clip, float time) {
    ForgetCompletion();
    animator->CrossFade(clip, time);
}

void ItemAnimatorController::SetEmptyState(int layer) {
    PlayAnimation(std::string(engine::Animator::EmptyState), layer);
}

float ItemAnimatorController::Length(const std::string& clip) const {
    return animator->Length(clip);
}

bool ItemAnimatorController::Calls(const std::string& clip, std::string_view operation) const {
    if (!animator || !animator->clips) return false;
    for (const engine::ClipSet::Layer& layer : animator->clips->layers)
        for (const engine::Clip& found : layer.clips)
            if (found.name == clip)
                return std::ranges::any_of(found.calls,
                                           [&](const auto& call) { return call.operation == operation; });
    return false;
}

// --- who waits for its end ---------------------------------------------------------------------------

void ItemAnimatorController::ForgetCompletion() {
    Stop(std::exchange(completion, {}));
}

void ItemAnimatorController::CallBackAfter(float seconds, Action callback) {
    if (seconds > 0) {
        completion = Run(Complete(seconds, std::move(callback)));
    } else {
        callback();
    }
}

Routine ItemAnimatorController::Complete(float remaining, Action callback) {
    while (remaining > 0) {
        if (isPaused) co_await engine::Until([this] { return !isPaused; });
        remaining -= engine::Time::Delta();
        co_await engine::NextFrame;
    }
    // The callback may play something that is waited for, too.
    completion = {};
    callback();
}

}
