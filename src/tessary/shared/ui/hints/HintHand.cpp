#include "tessary/shared/ui/hints/HintHand.h"

#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/hints/HintHandDragLine.h"
#include "tessary/shared/ui/screen/AspectChangeListener.h"

using engine::Camera;
using engine::Ease;
using engine::Tween;
using State = Tessary::Shared::UI::HintState;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<HintHand> registered{"HintHand"};
}

void HintHand::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonGraphics", skeletonGraphics);
    field("brushAnim", brushAnim);
    field("idleAnim", idleAnim);
    field("tapAnim", tapAnim);
    field("tHintHand", tHintHand);
    field("tHandScalePivot", tHandScalePivot);
    field("poofParticles", poofParticles);
    field("poofSfx", poofSfx);
    field("tapSfx", tapSfx);
    field("dragLineHint", dragLineHint);
    field("lineScaleMultiplier", lineScaleMultiplier);
    field("canvas", canvas);
}

void HintHand::OnWake() {
    if (dragLineHint) dragLineHint->ClearPositions();
    SetState(State::Hidden);
    SetScreenSpaceOverlay();
}

void HintHand::OnStart() {
    Listen(skeletonGraphics->Animations().OnEvent, &HintHand::OnSkeletonEvent);
}

void HintHand::OnEnable() {
    Listen(AspectChangeListener::OnAspectChanged, &HintHand::OnDimensionsChanged);
}

// --- set-up ------------------------------------------------------------------------------------------------

void HintHand::SetScreenSpaceOverlay() {
    isScreenSpaceOverlay = true;
    canvas->camera = nullptr;
    canvas->Follow();
}

void HintHand::SetScreenSpaceCamera(Camera& camera) {
    isScreenSpaceOverlay = false;
    canvas->camera = camera;
    canvas->planeDistance = 1;
    canvas->Follow();
}

void HintHand::SetHandFlip(bool flip) {
    tHintHand->SetLocalScale(vec3(flip ? -1 : 1, 1, 1));
}

void HintHand::SetHandRotation(float degrees) {
    tHintHand->SetLocalAngles({0, 0, degrees});
}

void HintHand::InitTapHint(const HintPosSettings& settings, Ref<Camera> camera, const HintPace& newPace) {
    SetHandFlip(settings.flip);
    SetHandRotation(settings.angle);
    InitTapHint({settings.hintPos, camera}, newPace);
}

void HintHand::InitTapHint(const HintTarget& target, const HintPace& newPace) {
    InitHint(HintType::Tap, target, {}, newPace, {.hasBrushTarget = false});
}

void HintHand::InitDragHint(const HintTarget& newStart, const HintTarget& newEnd, const HintPace& newPace,
                            HintDrag newDrag) {
    InitHint(HintType::Drag, newStart, newEnd, newPace, std::move(newDrag));
}

void HintHand::InitHint(HintType type, const HintTarget& newStart, const HintTarget& newEnd,
                        const HintPace& newPace, HintDrag newDrag) {
    TryHideDragLineHint(0);
    TryHideDragItem(0);

    hintType = type;
    if (end.object) {
        prev = end;
    } else if (start.object) {
        prev = start;
    }
    start = newStart;
    end = newEnd;
    RememberView();
    SetHintPosition(StartPos());

    tapCounter = 0;
    pace = newPace;
    drag = std::move(newDrag);
}

vec3 HintHand::PlaceOf(const HintTarget& target) const {
    if (!target.object) return tHintHand->Position();
    const vec3 position = target.object->Position();
    if (!isScreenSpaceOverlay || !target.camera) return position;
    // What lies in a canvas over the screen is measured in pixels already.
    const auto* around = target.object->FindInAncestors<engine::Canvas>();
    if (around && !around->Root().camera) return position;
    return vec3(vec2(target.camera->WorldToScreen(position)), 0);
}

void HintHand::SetHintPosition(vec3 position) {
    // Its camera may have moved in this frame, and would take the hand along.
    canvas->Follow();
    tHintHand->SetPosition(position);
}

// --- the hand ----------------------------------------------------------------------------------------------

void HintHand::Scale(float target, float time, Ease ease, Action callback) {
    Tween::CancelAll(*tHandScalePivot);
    if (time > 0) {
        Tween::Scale(*tHandScalePivot, vec3(target), time, {.easing = ease, .onEnd = std::move(callback)});
    } else {
        tHandScalePivot->SetLocalScale(target);
        callback();
    }
}

void HintHand::PlayAnimation(HintAnim anim, bool loop) {
    skeletonGraphics->Animations().Play(GetAnimationName(anim), 0, loop);
}

const std::string& HintHand::GetAnimationName(HintAnim anim) const {
    return anim == HintAnim::Brush ? brushAnim : anim == HintAnim::Tap ? tapAnim : idleAnim;
}

std::string HintHand::AnimationName() const {
    const auto entry = skeletonGraphics->Animations().Current(0);
    return entry ? entry->Name() : "";
}

float HintHand::TapDuration() const {
    return skeletonGraphics->Duration(tapAnim);
}

void HintHand::TryPlayAppearPoofParticles() {
    if (!appearWithPoof) return;
    poofParticles->Play();
    AudioController::PlayOnce(poofSfx);
}

void HintHand::OnSkeletonEvent(engine::TrackEntry&, const std::string& name) {
    if (name == TAP_EVENT) AudioController::PlayOnce(tapSfx);
}

// --- what belongs to a drag --------------------------------------------------------------------------------

void HintHand::TryShowDragLineHint(float time) {
    if (dragLineHint) dragLineHint->Show(time);
}

void HintHand::TryHideDragLineHint(float time) {
    if (dragLineHint) dragLineHint->Hide(time);
}

void HintHand::TryShowDragItem(float time) {
    if (drag.item) drag.item->Show(time);
}

void HintHand::TryHideDragItem(float time) {
    if (drag.item) drag.item->Hide(time);
}

void HintHand::SetDragLinePositions(vec3 from, vec3 to) {
    if (!dragLineHint) return;
    constexpr int PointCount = 3;
    std::array<vec3, PointCount> points;
    for (int i = 0; i < PointCount; ++i) {
        const vec3 local =
            tHintHand->Parent()->ToLocal(engine::Mix(from, to, static_cast<float>(i) / (PointCount - 1)));
        points[i] = vec3(vec2(local) / (lineScaleMultiplier * 100), 0);
    }
    dragLineHint->SetPositions(points);
}

}
