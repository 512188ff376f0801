#pragma once
#include "engine/time/Tween.h"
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

/// The hand that shows a child what to do: it taps on something, or drags from one thing to another, as often
/// as the tutorial asks. A hint is set up by one of the `Init...` operations and begins with `Appear`.
class HintHand : public Component {
public:
    static constexpr float SHOW_TIME = 0.25f;
    static constexpr float HIDE_TIME = 0.25f;
    /// For tutorials: how long the hand rests before it hides.
    static constexpr float FREEZE_TIME = 1;
    static constexpr float TIME_BETWEEN_ACTIONS = 5;
    /// The moment in the animation at which the finger touches.
    static constexpr std::string_view TAP_EVENT = "Tap";

    /// Over the screen, where targets are followed through their cameras; or before a camera, in its world.
    void SetScreenSpaceOverlay();
    void SetScreenSpaceCamera(engine::Camera& camera);
    void SetHandFlip(bool flip);
    void SetHandRotation(float degrees);

    /// `tapCount` actions, then the delay action. A count below 1 repeats them until the hand is hidden. The
    /// camera may be nothing for targets of a canvas over the screen.
    void InitTapHint(const HintPosSettings& settings, Ref<engine::Camera> camera, int tapCount,
                     HintDelayAction delayAction, float customDelayTime, float customFreezeTime);
    void InitTapHint(SceneObject& target, Ref<engine::Camera> camera, int tapCount,
                     HintDelayAction delayAction, float customDelayTime, float customFreezeTime);
    /// With a brush target the hand rubs where it has arrived. `onDragged` comes each time it arrives.
    void InitDragHint(SceneObject& start, Ref<engine::Camera> startCam, SceneObject& end,
                      Ref<engine::Camera> endCam, int tapCount, HintDelayAction delayAction,
                      bool hasBrushTarget, Ref<HintHandDragItem> item, Action onDragged);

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
    float DragDuration() const { return hasBrushTarget ? 3 : 2; }
    float TapDuration() const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    struct Target {
        Ref<SceneObject> object;
        Ref<engine::Camera> camera;
    };
    /// Where it is for the canvas of the hand. One that has gone leaves the hand where it is.
    vec3 PlaceOf(const Target& target) const;

    void InitHint(HintType type, Target newStart, Target newEnd, int tapCount, HintDelayAction delayAction,
                  float delayTime, float freezeTime);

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
    Target start;
    Target end;
    /// Of the hint before.
    Target prev;
    int tapCounter = 0;
    int tapTargetCount = 0;
    /// Seconds until the action or the glide is over.
    float hintTimer = 0;
    bool hasBrushTarget = false;
    Ref<HintHandDragItem> dragItem;
    HintDelayAction hintDelayAction = HintDelayAction::Freeze;
    bool appearWithPoof = false;
    float customDelayTime = 0;
    float customFreezeTime = 0;
    bool wasDragged = false;
    Action onDragged;
    /// From where the start's camera looked, and how much it saw, when the hand last followed it.
    vec3 prevStartCameraPos{0};
    float prevStartCameraSize = 0;
    bool isScreenSpaceOverlay = true;
};

}
