// How a kap goes over the board in the child's hand.
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "tessary/collection/kaps/KapVisualsUI.h"
#include "tessary/collection/UsedKapsData.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/KapsScrollWindow.h"

using engine::Ease;
using engine::Tween;

namespace Tessary::HexGame {

namespace {

/// How large it becomes in the very frame in which it is touched.
constexpr float PRESSED_SCALE = 1.08f;
constexpr float MAX_SCROLL_ANGLE = 30;
/// In which the lines reach their tiles.
constexpr float GLOW_TIME = 0.12f;

}

// --- dragging ------------------------------------------------------------------------------------------

bool Kap::CanDrag() const {
    return HexGameDraggableObject::CanDrag() && !IsDragDelayActive() && !IsMoving() &&
           engine::AreSame(vec2(0, scrollOffset), vec2(0));
}

void Kap::EnableDrag(bool isEnabled) {
    HexGameDraggableObject::EnableDrag(isEnabled);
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
    LiftDisc(discLift, DRAG_SCALE_TIME);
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

void Kap::LiftDisc(float height, float time) {
    liftTweenId.Cancel();
    const auto lift = [this](float now) { disc->SetLocalPosition({0, now, 0}); };
    if (time <= 0) return lift(height);
    liftTweenId = Tween::Value<float>(this, disc->LocalPosition().y, height, time, {this, lift});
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
    const vec2 below = screenMin - vec2(Object().WorldCorners()[0]);
    const vec2 above = vec2(disc->WorldCorners()[2]) - screenMax;
    Object().SetPosition(Object().Position() + vec3(glm::max(below, vec2(0)) - glm::max(above, vec2(0)), 0));
}

void Kap::EndDrag(bool tryPlace) {
    if (tryPlace) {
        // Other moves go on while the finger rests.
        FollowBoard();
    } else {
        DeselectTile();
    }
    HexGameDraggableObject::EndDrag(tryPlace);
    dragOffsetTweenId.Cancel();

    if (selectedAnimalTile) {
        HideGlow(0);
        const Ref<Tiles::EmptyTileBase> tile = std::exchange(selectedAnimalTile, nullptr);
        onPlaceKap(this, tile.Get(), std::exchange(selectedTargetTiles, {}));
        Collection::UsedKapsData::SaveAsUsed(animal->FullKey());
        OnKapUsed();
        OnKapDragged();
        onEndDrag(this, true);
    } else {
        PlaySound(returnSfx);
        ScrollTo(*target, SCROLL_TIME);
        Scale(initScale, SCALE_TIME, Ease::InOutBack);
        LiftDisc(0, SCALE_TIME);
        onEndDrag(this, false);
    }
}

// --- what it would hit ---------------------------------------------------------------------------------

void Kap::FollowBoard() {
    const auto isMeant = [this](const Tiles::EmptyTileBase* tile) {
        return tile && (!hintCell || tile->Cell() == *hintCell);
    };
    Tiles::EmptyTileBase* tile = tilesController->TrySelectAnimalTile(wantedPosition);
    // A lesson's hand leads the finger to the cell, not the kap that hangs above it.
    if (hintCell && !isMeant(tile)) tile = tilesController->TrySelectAnimalTile(wantedPosition - dragOffset);
    if (!isMeant(tile)) return DeselectTile();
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
    MarkTargetTiles(std::move(targets));
    ShowGlow(selectedTargetTiles, GLOW_TIME);
}

void Kap::DeselectTile() {
    if (selectedAnimalTile) selectedAnimalTile->ShowAnimalSelection(false);
    selectedAnimalTile = nullptr;
    MarkTargetTiles({});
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

}
