#pragma once
#include <compare>

#include "engine/maths/Easing.h"
#include "engine/maths/Maths.h"
#include "engine/objects/routines/Answer.h"

namespace engine {

class SceneObject;
class Tintable;

/// Names one tween for ever; no id is used twice. `co_await` waits for the tween's end, just after its end
/// callback, and gives false, a little later, when it was cancelled or its target destroyed.
struct TweenId {
    int number = -1;
    auto operator<=>(const TweenId&) const = default;
};
constexpr TweenId NoTween;
detail::OutcomeAwaiter<bool> operator co_await(TweenId id);

struct TweenOptions {
    float delay = 0;
    Easing easing = Ease::Linear;
    /// When the delay has run out, before the first step.
    Action onStart = {};
    Action onStep = {};
    /// After the exact end value was applied. Never after `Cancel`.
    Action onEnd = {};
    /// How often it runs; `Endless` for ever.
    int repeat = 1;
    /// Each run goes there and back and takes twice the time.
    bool backAndForth = false;
};
constexpr int Endless = -1;

/// Changes a value over scaled time. The start value is read when the delay has run out. With time 0 and no
/// delay the value is set in the call; the end callback always comes with a later advance. A tween dies
/// silently with its target and goes on while that is inactive.
class Tween {
public:
    static TweenId Move(SceneObject& target, vec3 to, float time, TweenOptions options = {});
    static TweenId MoveLocal(SceneObject& target, vec3 to, float time, TweenOptions options = {});
    static TweenId MoveAnchored(SceneObject& target, vec2 to, float time, TweenOptions options = {});
    static TweenId Scale(SceneObject& target, vec3 to, float time, TweenOptions options = {});
    static TweenId Resize(SceneObject& target, vec2 to, float time, TweenOptions options = {});
    /// By degrees about the local axes; a whole turn is a whole turn.
    static TweenId RotateBy(SceneObject& target, vec3 degrees, float time, TweenOptions options = {});
    /// The short way.
    static TweenId RotateTo(SceneObject& target, vec3 angles, float time, TweenOptions options = {});
    static TweenId Tint(Tintable& target, const Color& to, float time, TweenOptions options = {});
    static TweenId Fade(Tintable& target, float alpha, float time, TweenOptions options = {});

    /// A value of the caller's own, handed to `step` as it changes. It belongs to `target`.
    template <class T>
    static TweenId Value(Owner target, T from, T to, float time, Callback<T> step,
                         TweenOptions options = {}) {
        return Share(target, time,
                     {target,
                      [from, to, step](float share) {
                          step(share == 1 ? to : share == 0 ? from : Mix(from, to, share));
                      }},
                     std::move(options));
    }
    /// A delayed call. Within one frame, calls and tweens come in the order in which they were started.
    static TweenId Call(Owner owner, float delay, Action action);

    /// Harmless on old ids.
    static void Cancel(TweenId id);
    static void CancelAll(const Referable& target);
    /// False as soon as the end callback begins.
    static bool IsRunning(TweenId id);

private:
    static TweenId Share(Owner target, float time, Callback<float> step, TweenOptions options);
};

/// Holds the one tween that moves something. The next one takes its place, and the one before is cancelled:
/// `fading = Tween::Fade(*image, 0, 0.2f);`
class TweenSlot {
public:
    TweenSlot() = default;
    TweenSlot(const TweenSlot&) = delete;
    TweenSlot& operator=(const TweenSlot&) = delete;

    TweenId operator=(TweenId next) {
        if (next != held) Tween::Cancel(std::exchange(held, next));
        return next;
    }
    void Cancel() { *this = NoTween; }
    bool IsRunning() const { return Tween::IsRunning(held); }

private:
    TweenId held;
};

/// Calls back after so much scaled time unless the owner has gone: `After(this, 0.5f, [this] { ... })`.
template <class F>
TweenId After(Owner owner, float seconds, F callable) {
    return Tween::Call(owner, seconds, Action(owner, std::move(callable)));
}

/// What has a colour that a tween can change: sprites, images, labels, skeletons, groups.
class Tintable {
public:
    virtual ~Tintable() = default;
    virtual Color GetColor() const = 0;
    virtual void SetColor(const Color& color) = 0;
};

}
