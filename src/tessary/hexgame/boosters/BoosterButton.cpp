#include "tessary/hexgame/boosters/BoosterButton.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace Tessary::HexGame {

using engine::Ease;
using engine::Tween;
using Tiles::TileBase;
using Tiles::TileList;

namespace {

const engine::Registered<BoosterButton> registered{"BoosterButton"};

constexpr float COUNT_SCALE_TIME = 0.25f;
constexpr float DISABLED_ALPHA = 0.5f;
constexpr float LOCKED_ICON_ALPHA = 0.7f;
/// The swings of a padlock that is rattled.
constexpr float LOCK_SHAKES = 3;
constexpr float LOCK_SHAKE_ANGLE = 14;

}

void BoosterButton::Fields(engine::FieldVisitor& field) {
    HexGameDraggableObject::Fields(field);
    field("boosterData", boosterData);
    field("booster", booster);
    field("canvasGroup", canvasGroup);
    field("button", button);
    field("glow", glow);
    field("icon", icon);
    field("plus", plus);
    field("countButton", countButton);
    field("countText", countText);
    field("boosterLock", boosterLock);
    field("lockText", lockText);
    field("lockedSfx", lockedSfx);
}

void BoosterButton::OnEnable() {
    Listen(button->OnClick, &BoosterButton::OnBoosterButtonClicked);
}

void BoosterButton::OnDisable() {
    StopIdleAnimation();
    DeselectTiles();
    HexGameDraggableObject::OnDisable();
}

// --- once --------------------------------------------------------------------------------------------------

void BoosterButton::SetReferences(engine::Camera& newUICamera, Tiles::TilesController& tilesController) {
    uiCamera = newUICamera;
    booster->SetReferences(tilesController);
    SetTilesTargetingVfxController(tilesController.TilesTargetingVfxController());
}

void BoosterButton::SetEventCallbacks(ButtonCallback newOnBeginDrag, ButtonCallback newOnEndDrag,
                                      engine::Callback<Tessary::BoosterType> newOnBoosterUsed,
                                      DropCallback newOnSpawnBooster,
                                      ButtonCallback newOnBuyBoosterButtonClicked) {
    onBeginDrag = std::move(newOnBeginDrag);
    onEndDrag = std::move(newOnEndDrag);
    onBoosterUsed = std::move(newOnBoosterUsed);
    onSpawnBooster = std::move(newOnSpawnBooster);
    onBuyBoosterButtonClicked = std::move(newOnBuyBoosterButtonClicked);
}

void BoosterButton::SetFunctions(std::function<bool()> newIsUIInteractionEnabled,
                                 std::function<bool()> newCanSaveData) {
    isUIInteractionEnabled = std::move(newIsUIInteractionEnabled);
    canSaveData = std::move(newCanSaveData);
}

// --- what there is of it -----------------------------------------------------------------------------------

void BoosterButton::Init(int levelNumber, bool alwaysUnlocked, SceneObject& slot) {
    targetSlot = slot;
    moveTweenId.Cancel();
    Object().SetPosition(slot.Position());
    isLocked = !alwaysUnlocked && !boosterData->IsUnlocked(levelNumber);
    button->SetInteractable(false);
    icon->SetSprite(boosterData->Icon());
    icon->SetColor(engine::Color().WithAlpha(isLocked ? LOCKED_ICON_ALPHA : 1));
    boosterLock->SetActive(isLocked);
    if (!isLocked) return SetCount(boosterData->GetCount(), false);

    // Locked ones can be given away, too, and add to what is there.
    count = boosterData->GetCount();
    plus->SetActive(false);
    countButton->SetActive(false);
    lockText->SetText(std::to_string(boosterData->LevelNumberToUnlockFrom()));
}

void BoosterButton::SetCount(int newCount, bool animate) {
    const float time = animate ? COUNT_SCALE_TIME : 0;
    const auto show = [&](SceneObject& object, engine::TweenSlot& tweenId) {
        object.SetActive(true);
        Shared::AnimationsHelper::Scale(object, tweenId, vec3(1), time, {.easing = Ease::OutBack});
    };
    const auto hide = [&](SceneObject& object, engine::TweenSlot& tweenId) {
        Shared::AnimationsHelper::Scale(object, tweenId, vec3(0), time,
                                        {.onEnd = {&object, [&object] { object.SetActive(false); }}});
    };
    if (newCount > 0) {
        if (count <= 0) countButton->SetLocalScale(0);
        countText->SetText(std::to_string(newCount));
        hide(*plus, plusScaleTweenId);
        show(*countButton, countScaleTweenId);
    } else {
        show(*plus, plusScaleTweenId);
        hide(*countButton, countScaleTweenId);
    }
    count = newCount;
    button->SetInteractable(count <= 0 && isUIInteractionEnabled());
}

void BoosterButton::Add(int added, bool animate, bool save) {
    if (added <= 0) return;
    const int newCount = count + added;
    if (save) boosterData->SaveCount(newCount);
    if (isLocked) {
        count = newCount;
    } else {
        SetCount(newCount, animate);
    }
}

void BoosterButton::ScaleAfter(float delay, float size, float time, Ease ease) {
    Shared::AnimationsHelper::Scale(Object(), scaleTweenId, vec3(size), time,
                                    {.delay = delay, .easing = ease});
}

Asset<engine::Sprite> BoosterButton::Icon() const {
    return icon->GetSprite();
}

void BoosterButton::OnBoosterButtonClicked() {
    if (Interactable) onBuyBoosterButtonClicked(this);
}

void BoosterButton::OnPointerDown(const engine::PointerEvent&) {
    if (!isLocked) return;
    PlaySound(lockedSfx);
    lockShakeTweenId =
        Tween::Value<float>(this, 0, 1, LOCK_SHAKE_TIME, {this, &BoosterButton::SetLockShakeShare});
}

void BoosterButton::SetLockShakeShare(float share) {
    const float swing = std::sin(share * LOCK_SHAKES * 2 * std::numbers::pi_v<float>);
    boosterLock->SetLocalAngles({0, 0, (1 - share) * LOCK_SHAKE_ANGLE * swing});
}

// --- dragging ----------------------------------------------------------------------------------------------

bool BoosterButton::CanDrag() const {
    return HexGameDraggableObject::CanDrag() && IsAvailable();
}

void BoosterButton::EnableDrag(bool isEnabled) {
    HexGameDraggableObject::EnableDrag(isEnabled);
    canvasGroup->alpha = isEnabled ? 1 : DISABLED_ALPHA;
    if (count <= 0) button->SetInteractable(!isLocked && isUIInteractionEnabled());
}

void BoosterButton::StartDrag(vec3 touchPos) {
    moveTweenId.Cancel();
    StopIdleAnimation();
    PlaySound(pickSfx);
    HexGameDraggableObject::StartDrag(touchPos);
    AddCanvas();
    onBeginDrag(this);
}

void BoosterButton::ContinueDrag(vec3 touchPos) {
    HexGameDraggableObject::ContinueDrag(touchPos);
    if (!engine::AreSame(Object().Position(), prevPosition) || IsSelectionStale()) FollowBoard();
}

void BoosterButton::FollowBoard() {
    prevPosition = Object().Position();
    TileBase* tile = booster->TrySelectTile(prevPosition);
    if (!tile || !IsAllowed(tile->Cell())) return DeselectTiles();
    if (tile == selectedTile && !IsSelectionStale()) return;
    DeselectTiles();
    if (TileList<TileBase> targets = booster->GetTargetTiles(*tile); !targets.empty())
        SelectTiles(*tile, std::move(targets));
}

bool BoosterButton::IsAllowed(ivec3 cell) const {
    return !hintCells || std::ranges::find(*hintCells, cell) != hintCells->end();
}

bool BoosterButton::IsSelectionStale() const {
    return std::ranges::any_of(selectedTargetTiles,
                               [](const auto& tile) { return !tile || !tile->CanBeTargetedByAny(); });
}

void BoosterButton::SelectTiles(TileBase& tile, TileList<TileBase> targets) {
    selectedTile = tile;
    PlaySound(selectSfx);
    MarkTargetTiles(std::move(targets));
    ShowGlow(selectedTargetTiles, 0);
}

void BoosterButton::DeselectTiles() {
    if (selectedTargetTiles.empty()) return;
    MarkTargetTiles({});
    selectedTile = nullptr;
    HideGlow(0);
}

void BoosterButton::EndDrag(bool tryPlace) {
    HexGameDraggableObject::EndDrag(tryPlace);
    RemoveCanvas();
    onEndDrag(this);
    if (tryPlace) FollowBoard();
    if (tryPlace && selectedTile) {
        Use();
    } else {
        DeselectTiles();
        PlaySound(returnSfx);
        moveTweenId = Tween::Move(Object(), targetSlot->Position(), RETURN_TIME, {.easing = Ease::InSine});
    }
}

void BoosterButton::Use() {
    const Ref<TileBase> tile = std::exchange(selectedTile, nullptr);
    TileList<TileBase> targets = std::exchange(selectedTargetTiles, {});
    onBoosterUsed(BoosterType());
    OnBoosterUsed();
    HideGlow(0);
    // The tiles stay marked until the move takes them.
    onSpawnBooster(BoosterType(), booster.Get(), tile.Get(), std::move(targets));
    Object().SetPosition(targetSlot->Position());
    SetCount(count - 1, true);
    if (canSaveData()) boosterData->SaveCount(count);
}

void BoosterButton::ShowGlow(const TileList<TileBase>& targets, float time) {
    HexGameDraggableObject::ShowGlow(targets, time);
    Glow(1, time);
}

void BoosterButton::HideGlow(float time) {
    HexGameDraggableObject::HideGlow(time);
    Glow(0, time);
}

void BoosterButton::Glow(float alpha, float time) {
    Shared::AnimationsHelper::SetAlpha(*glow, glowTweenId, alpha, time);
}

// --- at rest -----------------------------------------------------------------------------------------------

void BoosterButton::PlayIdleAnimation() {
    if (isPlayingIdleAnimation) return;
    isPlayingIdleAnimation = true;
    Run(Shake());
}

Routine BoosterButton::Shake() {
    shakeTime = engine::Random::Share();
    shakeTweenId = Tween::Value<float>(this, 0, 1, SHAKE_TIME, {this, &BoosterButton::SetShakeFraction},
                                       {.repeat = SHAKE_LOOP_COUNT, .backAndForth = true});
    co_await Seconds(SHAKE_TIME_OFFSET);
    isPlayingIdleAnimation = false;
}

void BoosterButton::SetShakeFraction(float fraction) {
    Glow(fraction, 0);
    const float angle =
        std::clamp(fraction, 0.0f, 1.0f) * std::sin(shakeTime * SHAKE_ROTATION_SPEED) * SHAKE_ROTATION;
    Object().SetLocalAngles({0, 0, angle});
    shakeTime += engine::Time::Delta();
}

void BoosterButton::StopIdleAnimation() {
    if (!std::exchange(isPlayingIdleAnimation, false)) return;
    StopAllRoutines();
    shakeTweenId.Cancel();
    SetShakeFraction(0);
}

}
