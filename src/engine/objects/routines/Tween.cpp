#include "engine/objects/routines/Tween.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

struct Running {
    TweenId id;
    Owner target;
    double start;
    float time;
    Callback<float> step;
    TweenOptions options;
    /// Raised after the end callback, for those who wait for the end.
    Event<> ended = {};
    bool hasStarted = false;
    bool isOver = false;

    void Cancel() {
        isOver = true;
        ended.Clear();
    }
};

// In the order of starting. Each has memory of its own, since others are started while one ends.
std::vector<std::unique_ptr<Running>> tweens;
int lastNumber = 0;

constexpr double Tolerance = 1e-6;

/// The share of the way after `passed` seconds, 1 at the very end of each run.
float ShareAt(const Running& tween, double passed, bool& isOver) {
    const TweenOptions& options = tween.options;
    const double length = tween.time * (options.backAndForth ? 2 : 1);
    const double whole = length * options.repeat;
    isOver = options.repeat != Endless && passed + Tolerance >= whole;
    if (isOver) return options.backAndForth ? 0 : 1;
    if (length <= 0) return 0;

    const double within = std::fmod(passed, length);
    const double share = within / tween.time;
    return options.easing.At(static_cast<float>(share > 1 ? 2 - share : share));
}

void Advance(Running& tween) {
    const double passed = Time::Now() - tween.start - tween.options.delay;
    if (passed + Tolerance < 0) return;
    // Each callback may cancel the tween, destroy its target or fail.
    const auto call = [&](const auto& callback, auto... arguments) {
        if (!tween.isOver && !tween.target.IsAlive()) tween.isOver = true;
        if (!tween.isOver) Guarded("a tween", [&] { callback(arguments...); });
    };
    if (!std::exchange(tween.hasStarted, true)) call(tween.options.onStart);
    bool isLast = false;
    call(tween.step, ShareAt(tween, std::max(passed, 0.0), isLast));
    call(tween.options.onStep);
    if (!isLast) return;
    call([&] {
        tween.isOver = true;
        tween.options.onEnd();
        tween.ended();
    });
}

void AdvanceAll() {
    // What is started meanwhile first advances in the next frame.
    const std::size_t count = tweens.size();
    for (std::size_t i = 0; i < count; ++i) {
        Running& tween = *tweens[i];
        if (!tween.target.IsAlive()) tween.isOver = true;
        if (!tween.isOver) Advance(tween);
    }
    std::erase_if(tweens, [](const auto& tween) { return tween->isOver; });
}
const AtStep registered{Step::Tweens, &AdvanceAll};

Running* FindTween(TweenId id) {
    const auto found = std::lower_bound(tweens.begin(), tweens.end(), id,
                                        [](const auto& tween, TweenId wanted) { return tween->id < wanted; });
    return found != tweens.end() && (*found)->id == id && !(*found)->isOver ? found->get() : nullptr;
}

/// From the value as it is when the delay has run out to the exact end.
template <class T, class Get, class Set>
Callback<float> Towards(SceneObject& target, T to, Get get, Set set) {
    return {&target, [object = &target, from = std::optional<T>(), to, get, set](float share) mutable {
                if (!from) from = get(*object);
                set(*object, share == 1 ? to : share == 0 ? *from : Mix(*from, to, share));
            }};
}

}

TweenId Tween::Share(Owner target, float time, Callback<float> step, TweenOptions options) {
    auto tween = std::make_unique<Running>(Running{
        {++lastNumber}, target, Time::Now(), std::max(time, 0.0f), std::move(step), std::move(options)});
    Running& added = *tween;
    tweens.push_back(std::move(tween));
    if (added.time == 0 && added.options.delay <= 0) added.step(added.options.backAndForth ? 0.0f : 1.0f);
    return added.id;
}

TweenId Tween::Call(Owner owner, float delay, Action action) {
    return Share(owner, 0, {}, {.delay = std::max(delay, 0.0f), .onEnd = std::move(action)});
}

TweenId Tween::Move(SceneObject& target, vec3 to, float time, TweenOptions options) {
    return Share(&target, time,
                 Towards(
                     target, to, [](SceneObject& object) { return object.Position(); },
                     [](SceneObject& object, vec3 value) { object.SetPosition(value); }),
                 std::move(options));
}

TweenId Tween::MoveLocal(SceneObject& target, vec3 to, float time, TweenOptions options) {
    return Share(&target, time,
                 Towards(
                     target, to, [](SceneObject& object) { return object.LocalPosition(); },
                     [](SceneObject& object, vec3 value) { object.SetLocalPosition(value); }),
                 std::move(options));
}

TweenId Tween::MoveAnchored(SceneObject& target, vec2 to, float time, TweenOptions options) {
    return Share(&target, time,
                 Towards(
                     target, to, [](SceneObject& object) { return object.Placement().anchoredPosition; },
                     [](SceneObject& object, vec2 value) { object.SetAnchoredPosition(value); }),
                 std::move(options));
}

TweenId Tween::Scale(SceneObject& target, vec3 to, float time, TweenOptions options) {
    return Share(&target, time,
                 Towards(
                     target, to, [](SceneObject& object) { return object.LocalScale(); },
                     [](SceneObject& object, vec3 value) { object.SetLocalScale(value); }),
                 std::move(options));
}

TweenId Tween::Resize(SceneObject& target, vec2 to, float time, TweenOptions options) {
    return Share(&target, time,
                 Towards(
                     target, to, [](SceneObject& object) { return object.LocalRect().size; },
                     [](SceneObject& object, vec2 value) { object.SetRectSize(value); }),
                 std::move(options));
}

TweenId Tween::RotateBy(SceneObject& target, vec3 degrees, float time, TweenOptions options) {
    auto step = [object = &target, from = std::optional<quat>(), degrees](float share) mutable {
        if (!from) from = object->LocalRotation();
        object->SetLocalRotation(*from * FromAngles(degrees * share));
    };
    return Share(&target, time, {&target, std::move(step)}, std::move(options));
}

TweenId Tween::RotateTo(SceneObject& target, vec3 angles, float time, TweenOptions options) {
    auto step = [object = &target, from = std::optional<quat>(),
                 to = FromAngles(angles)](float share) mutable {
        if (!from) from = object->LocalRotation();
        object->SetLocalRotation(share == 1 ? to : glm::slerp(*from, to, share));
    };
    return Share(&target, time, {&target, std::move(step)}, std::move(options));
}

TweenId Tween::Tint(Tintable& target, const Color& to, float time, TweenOptions options) {
    auto step = [tinted = &target, from = std::optional<Color>(), to](float share) mutable {
        if (!from) from = tinted->GetColor();
        tinted->SetColor(share == 1 ? to : Mix(*from, to, share));
    };
    return Share(&target, time, {&target, std::move(step)}, std::move(options));
}

TweenId Tween::Fade(Tintable& target, float alpha, float time, TweenOptions options) {
    auto step = [tinted = &target, from = std::optional<float>(), alpha](float share) mutable {
        if (!from) from = tinted->GetColor().a;
        tinted->SetColor(tinted->GetColor().WithAlpha(share == 1 ? alpha : Mix(*from, alpha, share)));
    };
    return Share(&target, time, {&target, std::move(step)}, std::move(options));
}

void Tween::Cancel(TweenId id) {
    if (Running* tween = FindTween(id)) tween->Cancel();
}

void Tween::CancelAll(const Referable& target) {
    for (const auto& tween : tweens)
        if (tween->target.Life() == target.Life()) tween->Cancel();
}

bool Tween::IsRunning(TweenId id) {
    return FindTween(id) != nullptr;
}

detail::OutcomeAwaiter<bool> operator co_await(TweenId id) {
    Answer<> ended;
    if (Running* tween = FindTween(id)) tween->ended.Add(ended);
    return ended.operator co_await();
}

}
