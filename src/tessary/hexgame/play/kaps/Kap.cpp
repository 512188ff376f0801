#include "tessary/hexgame/play/kaps/Kap.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "engine/window/Screen.h"
#include "tessary/collection/kaps/KapOverlayUI.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/collection/kaps/NewKapEffect.h"
#include "tessary/collection/UsedKapsData.h"
#include "tessary/frame/audio/AudioController.h"
#include "tessary/hexgame/board/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/play/kaps/KapsController.h"
#include "tessary/hexgame/play/kaps/KapsScrollWindow.h"
#include "tessary/hexgame/presentation/tutorial/TutorialController.h"

using engine::Ease;
using engine::Tween;
using Tessary::Collection::UsedKapsData;
using Tessary::Shared::AudioController;

namespace Tessary::HexGame {

namespace {

const engine::Registered<Kap> registered{"Kap"};

/// How large it becomes in the very frame in which it is touched.
constexpr float PRESSED_SCALE = 1.08f;
constexpr float MAX_SCROLL_ANGLE = 30;
/// Above the tray, below popups.
constexpr int CARRIED_CANVAS_ORDER = 1;
/// In which the lines reach their tiles.
constexpr float GLOW_TIME = 0.12f;

void PlaySound(const Asset<engine::AudioClip>& clip) {
    if (clip) AudioController::PlaySound(clip, false, 0, 1, true);
}

}

void Kap::Fields(engine::FieldVisitor& field) {
    HexGameDraggableObject::Fields(field);
    field("disabledOverlays", disabledOverlays);
    field("tutorialOverlays", tutorialOverlays);
    field("kapVisuals", kapVisuals);
    field("hintTapPos", hintTapPos);
    field("kapDragPos", kapDragPos);
    field("newKapEffect", newKapEffect);
    field("pickSfx", pickSfx);
    field("selectSfx", selectSfx);
    field("returnSfx", returnSfx);
}

void Kap::SetReferences(engine::Camera& newUICamera, KapsScrollWindow& newScrollWindow,
                        Tiles::TilesController& newTilesController) {
    uiCamera = newUICamera;
    scrollWindow = newScrollWindow;
    tilesController = newTilesController;
    SetTilesTargetingVfxController(newTilesController.TilesTargetingVfxController());
}

void Kap::SetEventCallbacks(KapCallback newOnBeginDrag, EndDragCallback newOnEndDrag,
                            ScrollCallback newOnSwitchToScroll, PlaceCallback newOnPlaceKap) {
    onBeginDrag = std::move(newOnBeginDrag);
    onEndDrag = std::move(newOnEndDrag);
    onSwitchToScroll = std::move(newOnSwitchToScroll);
    onPlaceKap = std::move(newOnPlaceKap);
}

void Kap::OnWake() {
    HexGameDraggableObject::OnWake();
    kapVisuals->EnableHighlight(false);
    ShowOverlays(disabledOverlays, false);
    ShowOverlays(tutorialOverlays, false);
}

void Kap::OnDisable() {
    HexGameDraggableObject::OnDisable();
    Tween::Cancel(dragOffsetTweenId);
    StopMoving();
    RemoveCanvas();
    kapVisuals->ResetVisuals();
}

// --- in the tray ---------------------------------------------------------------------------------------

void Kap::Init(const KapsController& tray, Asset<Collection::AnimalData> newAnimal, SceneObject& newTarget,
               float showTime, Ease ease) {
    animal = std::move(newAnimal);
    Object().name = "Kap_" + animal->FullKey();
    kapVisuals->SetVisuals(*animal, Collection::KapType::Adult, true);
    target = newTarget;
    scrollOffset = 0;
    Place();
    Object().SetLocalScale(0);
    Show(showTime, ease);
    DeselectTile();
    kapVisuals->HideGlow(0);

    TutorialController* tutorial = tray.ActiveTutorial();
    Interactable = !tutorial;
    if (tutorial) {
        SetAsTutorialObject(*tutorial);
        SetCustomTutorialOverlayAlpha(1);
    } else {
        RemoveAsTutorialObject();
    }

    const bool isNew = !UsedKapsData::IsUsed(animal->FullKey());
    newKapEffect->SetActive(isNew);
    if (isNew) newKapEffect->PlayShineAnimationLoop(0);
}

void Kap::Place() {
    Object().SetPosition(target->Position() + vec3(0, scrollOffset, 0));
}

void Kap::ScrollTo(SceneObject& newTarget, float time, Action callback, Ease ease, bool adjustShowTime) {
    target = newTarget;
    if (adjustShowTime && IsBeingShown()) Show(time, Ease::InSine);
    if (IsDragging()) return;

    StopMoving();
    scrollOffset = 0;
    if (time <= 0) {
        Place();
        callback();
        return;
    }
    // The tray may move meanwhile.
    const auto approach = [this, start = Object().Position()](float share) {
        Object().SetPosition(engine::Mix(start, target->Position() + vec3(0, scrollOffset, 0), share));
    };
    const auto arrive = [this, callback] {
        RemoveCanvas();
        callback();
    };
    scrollTweenId =
        Tween::Value<float>(this, 0, 1, time, {this, approach}, {.easing = ease, .onEnd = {this, arrive}});
}

void Kap::StopMoving() {
    if (!IsMoving()) return;
    Tween::Cancel(scrollTweenId);
    RemoveCanvas();
}

void Kap::TryUpdatePosition() {
    if (!IsMoving() && !IsDragging()) Place();
}

void Kap::SetScrollOffset(float offset) {
    scrollOffset = offset;
    if (!IsMoving()) Place();
}

void Kap::ScaleDown(float fraction, const engine::Curve& curve) {
    Scale(initScale * (1 - std::clamp(curve.At(fraction), 0.0f, 1.0f)), 0, Ease::Linear);
}

void Kap::ResetScale() {
    Scale(initScale, 0, Ease::Linear);
}

// --- dragging ------------------------------------------------------------------------------------------

bool Kap::CanDrag() const {
    return HexGameDraggableObject::CanDrag() && !IsDragDelayActive() && !IsMoving() &&
           engine::AreSame(vec2(0, scrollOffset), vec2(0));
}

void Kap::EnableDrag(bool isEnabled) {
    HexGameDraggableObject::EnableDrag(isEnabled);
    isDragAccepted = isEnabled;
    ShowOverlays(disabledOverlays, !isEnabled);
    UpdateNewKapEffect();
}

bool Kap::TrySetDragDelay(vec3 touchPos) {
    initTouchPos = touchPos;
    dragDelayTimer = DRAG_DELAY;
    PlaySound(pickSfx);
    Scale(initScale * PRESSED_SCALE, 0, Ease::Linear);
    return true;
}

void Kap::DragDelay(vec3 touchPos) {
    if (!scrollWindow->TryDrag(touchPos - initTouchPos, MAX_SCROLL_ANGLE))
        return HexGameDraggableObject::DragDelay(touchPos);
    CancelDragDelay();
    onSwitchToScroll(this, touchPos);
}

void Kap::OnDragDelayEnded(vec3 touchPos) {
    StartDrag(initTouchPos);
    if (IsDragging()) ContinueDrag(touchPos);
}

void Kap::StartDrag(vec3 touchPos) {
    HexGameDraggableObject::StartDrag(touchPos);
    GlideUnderFinger();
    AddCanvas();
    onBeginDrag(this);
    OnBeginKapDrag();
}

void Kap::GlideUnderFinger() {
    const vec2 fullSize(Object().Parent()->WorldScale() * initScale * SCALE_MULTIPLIER);
    const vec2 offset = -vec2(Object().ToLocal(kapDragPos->Position())) * fullSize;
    dragOffsetTweenId =
        Tween::Value<vec2>(this, vec2(dragOffset), offset, DRAG_SCALE_TIME,
                           {this, [this](vec2 now) { dragOffset = vec3(now, dragOffset.z); }});
}

void Kap::ContinueDrag(vec3 touchPos) {
    HexGameDraggableObject::ContinueDrag(touchPos);
    wantedPosition = Object().Position();
    FollowBoard();
    KeepOnScreen();
}

void Kap::KeepOnScreen() {
    const vec2 screenMin(uiCamera->ScreenToWorld(vec3(0)));
    const vec2 screenMax(uiCamera->ScreenToWorld(vec3(engine::Screen::Size(), 0)));
    const auto corners = Object().WorldCorners();
    const vec2 below = screenMin - vec2(corners[0]);
    const vec2 above = vec2(corners[2]) - screenMax;
    Object().SetPosition(Object().Position() + vec3(glm::max(below, vec2(0)) - glm::max(above, vec2(0)), 0));
}

void Kap::AddCanvas() {
    canvas = Object().Add<engine::Canvas>();
    canvas->SetOrder(CARRIED_CANVAS_ORDER);
}

void Kap::RemoveCanvas() {
    if (canvas) SceneObject::Destroy(*canvas);
    canvas = nullptr;
}

void Kap::EndDrag(bool tryPlace) {
    // Other moves go on while the finger rests.
    if (tryPlace) FollowBoard();
    if (!tryPlace) DeselectTile();
    HexGameDraggableObject::EndDrag(tryPlace);
    Tween::Cancel(dragOffsetTweenId);

    if (selectedAnimalTile) {
        HideGlow(0);
        const Ref<Tiles::EmptyTileBase> tile = std::exchange(selectedAnimalTile, nullptr);
        onPlaceKap(this, tile.Get(), std::exchange(selectedTargetTiles, {}));
        UsedKapsData::SaveAsUsed(animal->FullKey());
        OnKapUsed();
        OnKapDragged();
        onEndDrag(this, true);
    } else {
        PlaySound(returnSfx);
        ScrollTo(*target, SCROLL_TIME);
        Scale(initScale, SCALE_TIME, Ease::InOutBack);
        onEndDrag(this, false);
    }
}

// --- what it would hit ---------------------------------------------------------------------------------

void Kap::FollowBoard() {
    Tiles::EmptyTileBase* tile = tilesController->TrySelectAnimalTile(wantedPosition);
    if (!tile || (hintCell && tile->Cell() != *hintCell)) return DeselectTile();
    SelectTile(*tile, tilesController->GetAnimalTargetTiles(*tile, animal->ColorTypes));
}

void Kap::SelectTile(Tiles::EmptyTileBase& tile, Tiles::TileList<Tiles::TileBase> targets) {
    const bool isSameTile = selectedAnimalTile == &tile;
    if (isSameTile && targets == selectedTargetTiles) return;
    if (!isSameTile) {
        if (selectedAnimalTile) selectedAnimalTile->ShowAnimalSelection(false);
        selectedAnimalTile = tile;
        tile.ShowAnimalSelection(true);
        PlaySound(selectSfx);
    }
    for (const auto& old : selectedTargetTiles)
        if (old) old->SelectTileByUI(false);
    selectedTargetTiles = std::move(targets);
    for (const auto& hit : selectedTargetTiles) hit->SelectTileByUI(true);
    ShowGlow(selectedTargetTiles, GLOW_TIME);
}

void Kap::DeselectTile() {
    if (selectedAnimalTile) selectedAnimalTile->ShowAnimalSelection(false);
    selectedAnimalTile = nullptr;
    for (const auto& hit : std::exchange(selectedTargetTiles, {}))
        if (hit) hit->SelectTileByUI(false);
    HideGlow(0);
}

void Kap::ShowGlow(const Tiles::TileList<Tiles::TileBase>& targets, float time) {
    HexGameDraggableObject::ShowGlow(targets, time);
    kapVisuals->ShowGlow(time);
}

void Kap::HideGlow(float time) {
    HexGameDraggableObject::HideGlow(time);
    kapVisuals->HideGlow(time);
}

SceneObject& Kap::KapFrameRect() const {
    return kapVisuals->KapFrameRect();
}

// --- tutorials -----------------------------------------------------------------------------------------

void Kap::EnableHighlight(bool isHighlightEnabled) {
    kapVisuals->EnableHighlight(isHighlightEnabled);
}

void Kap::SetHighlightAlpha(float alpha) {
    kapVisuals->SetHighlightAlpha(alpha);
}

void Kap::SetAsTutorialObject(TutorialController& tutorialController) {
    isTutorialMode = true;
    for (const auto& overlay : tutorialOverlays) overlay->SetMaterial(tutorialController.OverlayMaterial());
    ShowOverlays(tutorialOverlays, true);
    kapVisuals->SetHighlightMaterial(tutorialController.HighlightOverlayMaterial());
    UpdateNewKapEffect();
}

void Kap::RemoveAsTutorialObject() {
    isTutorialMode = false;
    SetCustomTutorialOverlayAlpha(1);
    ShowOverlays(tutorialOverlays, false);
}

void Kap::SetCustomTutorialOverlayAlpha(float alpha) {
    tutorialOverlayAlpha = alpha;
    for (const auto& overlay : tutorialOverlays) overlay->SetAlpha(alpha);
    UpdateNewKapEffect();
}

void Kap::ShowOverlays(const Overlays& overlays, bool areShown) {
    for (const auto& overlay : overlays) overlay->SetActive(areShown);
}

void Kap::UpdateNewKapEffect() {
    newKapEffect->SetTransparent(!isDragAccepted || (isTutorialMode && tutorialOverlayAlpha == 1));
}

}
