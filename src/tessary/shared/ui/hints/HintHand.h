#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/shared/ui/buttons/IHintObject.h"

namespace engine {
class AudioClip;
class Camera;
class Canvas;
class ParticleSystem;
class SkeletonGraphic;
class TrackEntry;
}

namespace Tessary::Shared::UI {

class HintHandDragItem;
class HintHandDragLine;

enum class HintType { Tap, Drag };
enum class HintAnim { Brush, Idle, Tap };

/// What follows once the hand has shown its action often enough.
enum class HintDelayAction { Freeze, HideAndDelay, FreezeAndDelay, FreezeAndHide, FreezeAndHideAndDelay };

enum class HintState {
    Hidden,
    Appearing,
    AppearingWithAction,
    Idling,
    Action,
    Disappearing,
    DisappearingBeforeContinuingAction,
    HideAndDelayBeforeContinuingAction,
    IdleAndDelayBeforeContinuingAction,
    IdleAndDelayBeforeHiding,
    IdleAndDelayBeforeHidingAndContinuingAction,
    MovingToPosition
};

/// How often the hand shows its action, and what follows.
struct HintPace {
    /// Below 1 it repeats it until it is hidden.
    int tapCount = 0;
    HintDelayAction delayAction = HintDelayAction::Freeze;
    /// Seconds between two showings.
    float delayTime = 5;
    /// How long it rests before it hides.
    float freezeTime = 1;
};

/// Seen through a camera, which may be nothing for what lies in a canvas over the screen.
struct HintTarget {
    Ref<SceneObject> object;
    Ref<engine::Camera> camera;
};

struct HintDrag {
    /// Calls back each time the hand arrives.
    Action onDragged;
    /// The hand rubs where it has arrived.
    bool hasBrushTarget = true;
    /// What it drags; may be nothing.
    Ref<HintHandDragItem> item;
};

/// The hand that shows a child what to do: it taps on something, or drags from one thing to another, as often
/// as the tutorial asks. A hint is set up by one of the `Init...` operations and begins with `Appear`.
class HintHand : public Component {
public:
    static constexpr float SHOW_TIME = 0.25f;
    static constexpr float HIDE_TIME = 0.25f;
    /// The moment in the animation at which the finger touches.
    static constexpr std::string_view TAP_EVENT = "Tap";

    /// Over the screen, where targets are followed through their cameras; or before a camera, in its world.
    void SetScreenSpaceOverlay();
    void SetScreenSpaceCamera(engine::Camera& camera);
    void SetHandFlip(bool flip);
    void SetHandRotation(float degrees);

    void InitTapHint(const HintPosSettings& settings, Ref<engine::Camera> camera, const HintPace& pace);
    void InitTapHint(const HintTarget& target, const HintPace& pace);
    void InitDragHint(const HintTarget& start, const HintTarget& end, const HintPace& pace, HintDrag drag);

    /// Pops up, or glides over from the target before. Without action it first waits until it has grown.
    void Appear(bool withAction, bool withPoof);
    void Hide(bool instant);
    void SetHintPosition(vec3 position);

    HintState State() const { return hintState; }
    /// What the state brings with it happens at once, and what follows by itself comes in its time.
    void SetState(HintState next);
    std::string AnimationName() const;
    vec3 StartPos() const { return PlaceOf(start); }
    vec3 EndPos() const { return PlaceOf(end); }
    vec3 PrevPos() const { return PlaceOf(prev); }
    float DragDuration() const { return drag.hasBrushTarget ? 3 : 2; }
    float TapDuration() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    /// Where it is for the canvas of the hand. One that has gone leaves the hand where it is.
    vec3 PlaceOf(const HintTarget& target) const;

    void InitHint(HintType type, const HintTarget& newStart, const HintTarget& newEnd,
                  const HintPace& newPace, HintDrag newDrag);

    struct StateRow;
    static const StateRow StateTable[];

    void BeginHintAction(HintState before);
    void IncrementHintAction();
    void ContinueHintAction();
    /// Goes on to the next state of a row, after the wait that it asks for.
    void LeaveState(const StateRow& row);

    void Scale(float target, float time, engine::Ease ease, Action callback);
    void PlayAnimation(HintAnim anim, bool loop);
    const std::string& GetAnimationName(HintAnim anim) const;
    void TryPlayAppearPoofParticles();
    void OnSkeletonEvent(engine::TrackEntry& entry, const std::string& name);

    void Act();
    void Drag(float elapsed);
    void Glide();
    void TryUpdateHintPositionIfCameraMoved();
    void RememberView();
    void OnDimensionsChanged();

    void TryShowDragLineHint(float time);
    void TryHideDragLineHint(float time);
    void TryShowDragItem(float time);
    void TryHideDragItem(float time);
    void SetDragLinePositions(vec3 from, vec3 to);

    Ref<engine::SkeletonGraphic> skeletonGraphics;
    std::string brushAnim;
    std::string idleAnim;
    std::string tapAnim;
    /// Goes to the target.
    Ref<SceneObject> tHintHand;
    /// Grows, shrinks and is switched off.
    Ref<SceneObject> tHandScalePivot;
    Ref<engine::ParticleSystem> poofParticles;
    Asset<engine::AudioClip> poofSfx;
    Asset<engine::AudioClip> tapSfx;
    Ref<HintHandDragLine> dragLineHint;
    float lineScaleMultiplier = 1;
    Ref<engine::Canvas> canvas;

    HintType hintType = HintType::Tap;
    HintState hintState = HintState::Hidden;
    HintTarget start;
    HintTarget end;
    /// Of the hint before.
    HintTarget prev;
    HintPace pace;
    HintDrag drag;
    int tapCounter = 0;
    /// Seconds until the action or the glide is over.
    float hintTimer = 0;
    bool appearWithPoof = false;
    bool wasDragged = false;
    /// From where the start's camera looked, and how much it saw, when the hand last followed it.
    vec3 prevStartCameraPos{0};
    float prevStartCameraSize = 0;
    bool isScreenSpaceOverlay = true;
};

}
