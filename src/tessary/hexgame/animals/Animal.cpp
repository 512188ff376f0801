#include "tessary/hexgame/animals/Animal.h"

#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/sound/AudioClip.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxPools.h"
#include "tessary/hexgame/animals/RestingPlace.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/shared/animation/AnimationsManager.h"
#include "tessary/shared/animation/motion/Wobble.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/maths/MathHelper.h"
#include "tessary/shared/objects/Yielder.h"

namespace Tessary::HexGame {

using engine::Tween;
using Shared::AnimalAnim;
using Shared::AnimalAnimationsController;
using Shared::AnimalAnimBundle;

namespace {

const engine::Registered<Animal> registered{"Animal"};

/// How long it is glad of a finger.
constexpr float LAUGH_TIME = 1.2f;

}

void Animal::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("sortingGroup", sortingGroup);
    field("wobble", wobble);
    field("greetings", greetings);
}

void Animal::SetUpAnimal(AnimalVfxPool& newVfxPool, Asset<Collection::AnimalData> newAnimalData) {
    vfxPool = newVfxPool;
    animalData = std::move(newAnimalData);
    const std::string fullKey = animalData->FullKey();
    Object().name = "Animal_" + fullKey;

    const auto skeletonData = Collection::AnimalManager::Instance->GetSkeletonData(fullKey);
    idleState = AnimalIdleState::Default;
    skeletonAnimation->rig = skeletonData->SkeletonDataAsset();
    skeletonAnimation->initialSkin = Collection::AnimalManager::GetAnimalSkinName(*animalData);
    skeletonAnimation->Initialize(true);
    animController =
        Shared::AnimationsManager::Instance->GetAnimalAnimationsController(Species(), *skeletonAnimation);
    powerAnim = AnimalAnimationsController::GetPowerAnim(static_cast<int>(animalData->ColorTypes.size()));
    skeletonAnimation->Object().SetLocalScale(skeletonData->ScaleMultiplier());
}

// --- its move ----------------------------------------------------------------------------------------------

void Animal::AppearAndDamageTargetTiles(const Tiles::EmptyTileBase& animalTile,
                                        std::vector<Ref<Tiles::TileBase>> targetTiles,
                                        Tiles::TilesController& tilesController, Action callback) {
    currentState = AnimalState::Power;
    const auto power = animController->PlayAnimation(powerAnim, false);
    const float duration = power ? power->Duration() : 0;
    animController->AddToPlaySequence(AnimalAnimBundle::Idle, true, 0);

    const Action finish{this, &Animal::EndMove, appearance, std::move(callback)};

    // The hits belong to the board: they land even if the animal has gone meanwhile.
    vfx = vfxPool->TryGetVfx(animalData->VfxType, &vfxPool->Object());
    if (!vfx) {
        const auto hitAll = [&tilesController, targetTiles, finish] {
            tilesController.DamageTiles(targetTiles);
            finish();
        };
        tilesController.Run(Shared::Yielder::Delay(duration, {&tilesController, hitAll}));
        return;
    }
    vfx->Object().SetPosition(Object().Position());
    vfx->SetCenterCell(animalTile.Cell());
    vfx->TrySetAnimalToFollow(Species(), animalData->ColorTypes, *skeletonAnimation);
    const auto hit = [&tilesController, targetTiles](engine::ivec3 cell) {
        tilesController.DamageTileAtCell(cell, targetTiles);
    };
    vfx->PlayTargetingVfx(animalData->ColorTypes, CellsOf(targetTiles), {&tilesController, hit}, finish,
                          duration);
}

void Animal::EndMove(int move, Action callback) {
    if (move != appearance) return;
    GoToIdleAfterPowerState();
    callback();
}

// --- to its place ------------------------------------------------------------------------------------------

void Animal::JumpTo(RestingPlace* targetAnimalPos, Action callback, float jumpHeight, float jumpDuration) {
    if (!targetAnimalPos) {
        ReturnToPool();
        callback();
        return;
    }
    targetPosition = targetAnimalPos;
    currentState = AnimalState::Jumping;
    animController->PlayAnimation(AnimalAnim::JumpStartEnd, false,
                                  {this, &Animal::Fly, jumpHeight, jumpDuration, std::move(callback)});
}

void Animal::Fly(float jumpHeight, float jumpDuration, Action callback) {
    constexpr float ORDER_CHANGES_FROM = 0.25f;
    animController->PlayAnimation(AnimalAnim::JumpMiddle, true);

    // In the air it is in front of the whole board. Only where it lands may something stand before it.
    const int flightOrder = SortingOrderHelper::GetRequirementsOrder();
    const int endOrder = RestingOrder();
    SetSortingOrder(flightOrder);
    orderTweenId = Tween::Value(this, static_cast<float>(flightOrder), static_cast<float>(endOrder),
                                (1 - ORDER_CHANGES_FROM) * jumpDuration,
                                {this, [this](float order) { SetSortingOrder(static_cast<int>(order)); }},
                                {.delay = ORDER_CHANGES_FROM * jumpDuration,
                                 .easing = engine::Ease::InQuint,
                                 .onEnd = {this, &Animal::SetSortingOrder, endOrder}});

    // The place may move meanwhile.
    const auto fly = [this, start = Object().Position(), jumpHeight](float share) {
        Object().SetPosition(
            Shared::MathHelper::Parabola(start, targetPosition->GetWorldPos(), jumpHeight, share));
    };
    jumpTweenId = Tween::Value(this, 0.0f, 1.0f, jumpDuration, {this, fly},
                               {.onEnd = {this, &Animal::Land, std::move(callback)}});
}

void Animal::Land(Action callback) {
    targetPosition->SpawnVfx(*this);
    const auto rest = [this, callback] {
        GoToIdleState();
        callback();
    };
    animController->PlayAnimation(AnimalAnim::JumpStartEnd, false, {this, rest});
}

void Animal::OnUpdate() {
    if (currentState == AnimalState::Idle && targetPosition && targetPosition->ShouldUpdatePos())
        Object().SetPosition(targetPosition->GetWorldPos());
}

// --- what it does meanwhile --------------------------------------------------------------------------------

void Animal::GoToIdleAfterPowerState() {
    currentState = AnimalState::IdleAfterPower;
    animController->PlayAnimation(AnimalAnimBundle::Idle, true);
}

void Animal::GoToIdleState() {
    currentState = AnimalState::Idle;
    PlayIdleAnimation();
}

void Animal::PlayIdleAnimation() {
    const auto bundle = idleState == AnimalIdleState::Win ? AnimalAnimBundle::Happy : AnimalAnimBundle::Idle;
    // Each round is another one, so that it lives.
    animController->PlayAnimation(bundle, true, {this, &Animal::PlayIdleAnimation});
}

void Animal::PlayStuckAnimation() {
    animController->PlayAnimation(AnimalAnim::Stuck, true);
}

void Animal::UpdateIdleAnimationState(bool won) {
    idleState = won ? AnimalIdleState::Win : AnimalIdleState::Lose;
    if (won && targetPosition) {
        orderTweenId.Cancel();
        SetSortingOrder(RestingOrder());
    }
    if (currentState == AnimalState::Idle) PlayIdleAnimation();
}

// --- taps --------------------------------------------------------------------------------------------------

bool Animal::CanClick() const {
    const bool isAtRest = currentState == AnimalState::Idle || currentState == AnimalState::IdleAfterPower;
    return animalData && isAtRest && !Light();
}

void Animal::OnClickStart(vec3) {
    wobble->Play();
    animController->PlayAnimation(AnimalAnim::Emotion_Happy, true);
    calming = engine::After(this, LAUGH_TIME,
                            [this] { animController->ResetTrack(Shared::AnimationTrack::Emotion); });
    const auto own = std::ranges::find(greetings, Species(), &Shared::SpeciesSfx::species);
    if (own != greetings.end() && !own->sfxList.empty())
        Shared::AudioController::PlayOnce(own->sfxList[nextGreeting++ % own->sfxList.size()]);
}

// --- back to the pool --------------------------------------------------------------------------------------

void Animal::ReturnToPool() {
    Object().SetActive(false);
}

void Animal::OnDisable() {
    ++appearance;
    orderTweenId.Cancel();
    jumpTweenId.Cancel();
    calming.Cancel();
    if (vfx) vfx->TryCancelAnimalFollowing();
    vfx = nullptr;
    if (animController) animController->ResetAllTracks();
    animalData = nullptr;
    skeletonAnimation->rig = nullptr;
}

// --- drawing -----------------------------------------------------------------------------------------------

int Animal::RestingOrder() const {
    const int place = targetPosition->SortingOrder();
    // Between the confetti and the character that collects there is room for half of them.
    if (idleState == AnimalIdleState::Win) return SortingOrderHelper::GetConfettiOrder() + 1 + place / 2;
    return SortingOrderHelper::GetBackgroundPositionOrder() + place;
}

void Animal::SetSortingOrder(int order) {
    sortingGroup->order = order;
}

int Animal::GetSortingOrder() const {
    return sortingGroup->order;
}

}
