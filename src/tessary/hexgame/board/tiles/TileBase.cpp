#include "tessary/hexgame/board/tiles/TileBase.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/board/TileLayersSorting.h"
#include "tessary/hexgame/board/tiles/TileBlockBase.h"
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/board/tiles/TileReferences.h"
#include "tessary/hexgame/board/tiles/TileTarget.h"
#include "tessary/hexgame/light/LessonLight.h"
#include "tessary/shared/animation/motion/Wobble.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::HexGame::Tiles {

using engine::Color;
using engine::Ease;
using engine::Tween;

namespace {

constexpr float COLOR_TIME = 0.2f;
constexpr float SHAKE_TIME = 0.1f;
constexpr float SHAKE_SCALE = 0.88f;
constexpr float SHAKE_ROTATION = 10;
constexpr float SHAKE_ROTATION_SPEED = 15;

Color Faded(const Color& color, float share) {
    return color.WithAlpha(color.a * share);
}

}

void TileBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("tileReferences", tileReferences);
}

void TileBase::OnWake() {
    initTileColor = currentTileColor = tileReferences->tileRenderer->GetColor();
    initShadowColor = tileReferences->tileShadowRenderer->GetColor();
    initShadowParent = tileReferences->tileShadowRenderer->Object().Parent();
}

void TileBase::OnDestroy() {
    if (board) board->Forget(*this);
    // While the tile falls, its shadow lies on the board already.
    SceneObject& shadow = tileReferences->tileShadowRenderer->Object();
    if (!shadow.IsBelow(Object())) shadow.Destroy();
}

void TileBase::DestroyTile() {
    Object().DestroyNow();
}

// --- on the board --------------------------------------------------------------------------------

void TileBase::Init(TileBoard& newBoard, ivec3 cell) {
    board = newBoard;
    Begin(InitTraits(), cell);
    Preview(newBoard.TilemapRotation() + 90, cell);
}

void TileBase::Preview(float rotation, std::optional<ivec3> cell) {
    tileReferences->hexTile->SetRotation(engine::FromAngles({rotation, 0, 0}));
    if (cell) SetOrderOffset(SortingOrderHelper::GetOrder(*cell, CellSortingOrderType::Tile));
    tileReferences->tileSelectionOutline->Hide(0);
    tileReferences->enemyTarget->Hide(0);
    EnableHighlight(false);
}

void TileBase::SetCell(ivec3 cell) {
    MoveTo(cell);
    SetOrderOffset(SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Tile));
}

void TileBase::SetBehindTileSortingOrder() {
    SetOrderOffset(SortingOrderHelper::GetOrder(Cell(), CellSortingOrderType::BehindTile));
}

void TileBase::SetOrderOffset(int order) {
    tileReferences->layersSorting->SetLayerOrderOffset(order);
}

void TileBase::AddLayerObject(engine::SpriteRenderer& renderer, bool inFront) {
    tileReferences->layersSorting->AddLayerObject(renderer, inFront);
}

void TileBase::AddLayerObject(TileLayerObjectBase& layerObject, bool inFront) {
    tileReferences->layersSorting->AddLayerObject(layerObject, inFront);
}

void TileBase::RemoveLayerObject(engine::SpriteRenderer& renderer) {
    tileReferences->layersSorting->RemoveLayerObject(renderer);
}

void TileBase::RemoveLayerObject(TileLayerObjectBase& layerObject) {
    tileReferences->layersSorting->RemoveLayerObject(layerObject);
}

Asset<engine::Sprite> TileBase::GetIcon() const {
    return tileReferences->icon;
}

float TileBase::IconScaleMultiplier() const {
    return tileReferences->iconScaleMultiplier;
}

// --- hits and blocks -----------------------------------------------------------------------------

void TileBase::Damage(TileCallback onDamaged, TileCallback onDestroyed) {
    if (TileBlockBase* block = TryGetBlock()) {
        onDamaged(this);
        block->TryDestroy();
        TryDeselectTile(false);
    } else {
        DamageTile(std::move(onDamaged), std::move(onDestroyed));
    }
}

TileBlockBase& TileBase::SpawnTileBlock(const TileBlockBase& tileBlockPrefab) {
    if (tileBlock) tileBlock->RemoveFromTile(true);
    TileBlockBase& block = engine::Instantiate(tileBlockPrefab, &Object());
    tileBlock = block;
    block.ApplyOnTile(*this);
    return block;
}

TileBlockBase* TileBase::TryGetBlock() const {
    return HasBlock() ? tileBlock.Get() : nullptr;
}

// --- markers -------------------------------------------------------------------------------------

void TileBase::SelectTileByUI(bool isSelected) {
    isSelectedByUI = isSelected;
    if (IsTargeted()) return;
    if (isSelected) {
        tileReferences->tileSelectionOutline->Show(Color(), 0);
    } else {
        tileReferences->tileSelectionOutline->Hide(0);
    }
}

void TileBase::TryDeselectTile(bool force) {
    if (force || (!isSelectedByUI && !IsTargeted())) tileReferences->tileSelectionOutline->Hide(0);
}

void TileBase::ShowEnemyTarget(const Color& color, float time) {
    tileReferences->enemyTarget->Show(color, time);
}

void TileBase::HideEnemyTarget(float time) {
    tileReferences->enemyTarget->Hide(time);
}

bool TileBase::IsEnemyTargetShown() const {
    return tileReferences->enemyTarget->IsShown();
}

// --- taps ----------------------------------------------------------------------------------------

bool TileBase::CanClick() const {
    const bool isAboutToBeHit = isSelectedByUI || shakeTweenId.IsRunning() || IsTargeted();
    return !Light() && !isAnimating && !isAboutToBeHit && !IsBeingDamaged();
}

void TileBase::OnClickStart(vec3) {
    const TileBlockBase* block = TryGetBlock();
    if (!block) return Tickle();
    tileReferences->wobble->Play();
    Shared::AudioController::PlayOnce(block->TouchSfx());
}

void TileBase::Tickle() {
    tileReferences->wobble->Play();
    Shared::AudioController::PlayOnce(tileReferences->touchSfx);
}

// --- colours -------------------------------------------------------------------------------------

void TileBase::SetSpritesAlpha(float newAlpha) {
    alpha = newAlpha;
    tileReferences->tileSelectionOutline->SetAlphaMultiplier(alpha);
    tileReferences->enemyTarget->SetAlphaMultiplier(alpha);
    ShowColors();
}

void TileBase::ShowColors() {
    const TileReferences& parts = *tileReferences;
    parts.tileRenderer->SetColor(Faded(currentTileColor, alpha));
    parts.tileShadowRenderer->SetColor(Faded(initShadowColor, currentShadowAlpha * alpha));
}

void TileBase::SetTileColor(const Color& color, float shadowAlpha, bool animate) {
    colorTweenId.Cancel();
    const auto show = [this, color, shadowAlpha, startColor = currentTileColor,
                       startAlpha = currentShadowAlpha](float share) {
        currentTileColor = engine::Mix(startColor, color, share);
        currentShadowAlpha = engine::Mix(startAlpha, shadowAlpha, share);
        ShowColors();
    };
    if (animate) {
        colorTweenId = Tween::Value(this, 0.0f, 1.0f, COLOR_TIME, {this, show});
    } else {
        show(1);
    }
}

void TileBase::SetInitTileColor(bool animate) {
    SetTileColor(initTileColor, currentShadowAlpha, animate);
}

// --- coming and going ----------------------------------------------------------------------------

void TileBase::FinishAnimating(Action callback) {
    isAnimating = false;
    callback();
}

engine::TweenOptions TileBase::Animating(engine::TweenOptions options, Ease easing) {
    isAnimating = true;
    options.easing = easing;
    options.onEnd = {this, [this, onEnd = std::move(options.onEnd)] { FinishAnimating(onEnd); }};
    return options;
}

void TileBase::Fade(float startAlpha, float endAlpha, float time, engine::TweenOptions options) {
    Tween::Value(this, startAlpha, endAlpha, time, {this, [this](float value) { SetSpritesAlpha(value); }},
                 Animating(std::move(options), Ease::Linear));
}

void TileBase::FadeIn(float time, engine::TweenOptions options) {
    Fade(0, 1, time, std::move(options));
}

void TileBase::FadeOut(float time, engine::TweenOptions options) {
    Fade(1, 0, time, std::move(options));
}

void TileBase::FallIn(vec3 startPos, vec3 endPos, float time, engine::TweenOptions options) {
    engine::SpriteRenderer& shadow = *tileReferences->tileShadowRenderer;
    shadow.Object().SetParent(Object().Parent());
    const auto showShadow = [this](float share) {
        tileReferences->tileShadowRenderer->SetColor(Faded(initShadowColor, currentShadowAlpha * share));
    };
    showShadow(0);
    Tween::Value(this, 0.0f, 1.0f, time, {this, showShadow},
                 {.delay = options.delay, .easing = Ease::OutSine});

    Object().SetPosition(startPos);
    const auto land = [this, onEnd = std::move(options.onEnd)] {
        tileReferences->tileShadowRenderer->Object().SetParent(initShadowParent.Get());
        onEnd();
    };
    options.onEnd = {this, land};
    Tween::Move(Object(), endPos, time, Animating(std::move(options), Ease::OutSine));
}

void TileBase::ScaleIn(float time, engine::TweenOptions options) {
    Object().SetLocalScale(0);
    Tween::Scale(Object(), vec3(1), time, Animating(std::move(options), Ease::OutBack));
}

void TileBase::TriggerShakeAnimation(bool playAnimation) {
    shakeTweenId.Cancel();
    if (!playAnimation) return SetShakeFraction(0);
    // Neighbours do not tremble alike.
    shakeTime = engine::Random::Share();
    shakeTweenId = Tween::Value(this, 0.0f, 1.0f, SHAKE_TIME, {this, &TileBase::SetShakeFraction},
                                {.repeat = engine::Endless, .backAndForth = true});
}

void TileBase::SetShakeFraction(float fraction) {
    fraction = std::clamp(fraction, 0.0f, 1.0f);
    const float scale = engine::Mix(1, SHAKE_SCALE, fraction);
    Object().SetLocalScale({scale, scale, Object().LocalScale().z});
    Object().SetLocalAngles({0, 0, fraction * std::sin(shakeTime * SHAKE_ROTATION_SPEED) * SHAKE_ROTATION});
    shakeTime += engine::Time::Delta();
}

// --- tutorials -----------------------------------------------------------------------------------

void TileBase::EnableHighlight(bool isHighlightEnabled) {
    tileReferences->highlightRenderer->Object().SetActive(isHighlightEnabled);
}

void TileBase::SetHighlightAlpha(float newAlpha) {
    tileReferences->highlightRenderer->SetColor(Color().WithAlpha(newAlpha));
}

void TileBase::SetAsTutorialObject(LessonLight& light) {
    TutorialObject::SetAsTutorialObject(light);
    tileReferences->highlightRenderer->material = light.HighlightOverlayMaterial();
}

std::vector<ivec3> CellsOf(const TileList<TileBase>& tiles) {
    std::vector<ivec3> cells;
    for (const auto& tile : tiles) cells.push_back(tile->Cell());
    return cells;
}

}
