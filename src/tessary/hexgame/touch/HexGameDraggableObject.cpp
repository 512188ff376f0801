#include "tessary/hexgame/touch/HexGameDraggableObject.h"

#include <stdexcept>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

using engine::Ease;
using Tessary::Shared::AudioController;

namespace Tessary::HexGame {

void HexGameDraggableObject::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("pickSfx", pickSfx);
    field("selectSfx", selectSfx);
    field("hoverSfx", hoverSfx);
    field("returnSfx", returnSfx);
}

void HexGameDraggableObject::OnWake() {
    initScale = Object().LocalScale();
}

void HexGameDraggableObject::OnUpdate() {
    if (finger.IsLost()) OnDragCanceled({});
    if (isDragging && tilesTargetingVfxController)
        tilesTargetingVfxController->UpdateHintLines(Object(), hintLines);
}

void HexGameDraggableObject::OnDisable() {
    isDragging = false;
    isBeingShown = false;
    dragDelayTimer = 0;
    finger.LetGo();
    RemoveCanvas();
    StopHoverAudio();
}

// --- dragging ------------------------------------------------------------------------------------------

bool HexGameDraggableObject::CanDrag() const {
    return isDragEnabled && Interactable && !isDragging;
}

void HexGameDraggableObject::EnableDrag(bool isEnabled) {
    isDragEnabled = isEnabled;
    if (isEnabled) return;
    CancelDragDelay();
    TryCancelDrag();
}

void HexGameDraggableObject::TryCancelDrag() {
    if (isDragging) EndDrag(false);
}

void HexGameDraggableObject::CancelDragDelay() {
    if (!IsDragDelayActive()) return;
    dragDelayTimer = 0;
    finger.LetGo();
    Scale(initScale, SCALE_TIME, Ease::OutBack);
}

void HexGameDraggableObject::OnDragStart(vec3 touchPos) {
    finger.Seen();
    if (!TrySetDragDelay(touchPos)) StartDrag(touchPos);
}

void HexGameDraggableObject::OnDragContinue(vec3 touchPos, engine::TouchPhase) {
    if (IsDragDelayActive()) {
        finger.Seen();
        DragDelay(touchPos);
    } else if (isDragging) {
        finger.Seen();
        ContinueDrag(touchPos);
    }
}

void HexGameDraggableObject::OnDragEnd(vec3) {
    CancelDragDelay();
    if (isDragging) EndDrag(true);
}

void HexGameDraggableObject::OnDragCanceled(vec3) {
    CancelDragDelay();
    if (isDragging) EndDrag(false);
}

int HexGameDraggableObject::GetPriority() const {
    throw std::logic_error("What is dragged onto the board has no priority");
}

void HexGameDraggableObject::DragDelay(vec3 touchPos) {
    dragDelayTimer -= engine::Time::Delta();
    if (dragDelayTimer <= 0) OnDragDelayEnded(touchPos);
}

vec3 HexGameDraggableObject::WorldPointOf(vec3 touchPos) const {
    return UICamera().ScreenToWorld(touchPos);
}

void HexGameDraggableObject::StartDrag(vec3 touchPos) {
    isDragging = true;
    dragOffset = Object().Position() - WorldPointOf(touchPos);
    Scale(initScale * SCALE_MULTIPLIER, DRAG_SCALE_TIME, Ease::Linear);
}

void HexGameDraggableObject::ContinueDrag(vec3 touchPos) {
    Object().SetPosition(WorldPointOf(touchPos) + dragOffset);
}

void HexGameDraggableObject::EndDrag(bool) {
    isDragging = false;
    finger.LetGo();
    Scale(initScale, SCALE_TIME, Ease::Linear);
}

void HexGameDraggableObject::AddCanvas() {
    constexpr int ORDER = 1;
    canvas = Object().Add<engine::Canvas>();
    canvas->SetOrder(ORDER);
}

void HexGameDraggableObject::RemoveCanvas() {
    if (canvas) SceneObject::Destroy(*canvas);
    canvas = nullptr;
}

// --- size ----------------------------------------------------------------------------------------------

void HexGameDraggableObject::Show(float time, Ease ease) {
    isBeingShown = true;
    Scale(initScale, time, ease, {this, [this] { isBeingShown = false; }});
}

void HexGameDraggableObject::Hide(float time, Ease ease) {
    isBeingShown = false;
    Scale(vec3(0), time, ease);
}

bool HexGameDraggableObject::IsBeingShown() const {
    return isBeingShown && Object().LocalScale().x < initScale.x;
}

void HexGameDraggableObject::Scale(vec3 target, float time, Ease ease, Action callback) {
    Shared::AnimationsHelper::Scale(Object(), scaleTweenId, target, time,
                                    {.easing = ease, .onEnd = std::move(callback)});
}

// --- what it points at ---------------------------------------------------------------------------------

void HexGameDraggableObject::MarkTargetTiles(Tiles::TileList<Tiles::TileBase> targets) {
    for (const auto& old : selectedTargetTiles)
        if (old) old->SelectTileByUI(false);
    selectedTargetTiles = std::move(targets);
    for (const auto& target : selectedTargetTiles) target->SelectTileByUI(true);
}

void HexGameDraggableObject::ShowGlow(const Tiles::TileList<Tiles::TileBase>& targets, float time) {
    if (tilesTargetingVfxController)
        tilesTargetingVfxController->TrySpawnHintLines(Object(), Object().Parent(), hintLines, targets, time);
    PlayHoverAudio();
}

void HexGameDraggableObject::HideGlow(float time) {
    if (tilesTargetingVfxController) tilesTargetingVfxController->TryDestroyHintLines(hintLines, time);
    StopHoverAudio();
}

void HexGameDraggableObject::PlaySound(const Asset<engine::AudioClip>& clip) {
    AudioController::PlayOnce(clip);
}

void HexGameDraggableObject::PlayHoverAudio() {
    if (hoverAudioObject || !hoverSfx) return;
    hoverAudioObject =
        AudioController::PlaySound(hoverSfx, {.loop = true, .fadeInTime = HOVER_SFX_FADE_TIME});
}

void HexGameDraggableObject::StopHoverAudio() {
    if (hoverAudioObject) hoverAudioObject->StopAndReturnToPool(HOVER_SFX_FADE_TIME);
    hoverAudioObject = nullptr;
}

}
