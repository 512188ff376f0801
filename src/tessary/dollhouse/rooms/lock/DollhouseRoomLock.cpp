#include "tessary/dollhouse/rooms/lock/DollhouseRoomLock.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/routines/Tween.h"
#include "engine/sound/AudioClip.h"
#include "tessary/dollhouse/kaps/DollhouseKap.h"
#include "tessary/dollhouse/rooms/lock/RoomEnterButton.h"
#include "tessary/dollhouse/rooms/lock/RoomLockKap.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/animation/AnimationEventTrigger.h"
#include "tessary/shared/audio/AudioController.h"

using engine::NextFrame;
using engine::Tween;
using Tessary::Rooms::RoomUnlockSettings;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseRoomLock> registered{"DollhouseRoomLock"};

constexpr float APPEAR_TIME = 0.25f;
constexpr float DELAY_BEFORE_OPENING = 0.1f;
/// A kap on its way lies before its place.
constexpr float BEFORE_PLACE = 0.01f;

void Play(const Asset<engine::AudioClip>& clip) {
    Shared::AudioController::PlayOnce(clip);
}

RoomLockState StateSeenLast(const RoomUnlockSettings& settings) {
    if (settings.IsUnlockedByDefault()) return RoomLockState::Unlocked;
    if (!settings.WasUnlockInProgress()) return RoomLockState::Locked;
    if (!settings.ShowProgressBarPreviously()) return RoomLockState::LockedInProgress_NoBar;
    return settings.WasUnlocked() ? RoomLockState::Unlocked : RoomLockState::LockedInProgress;
}

bool HasNews(const RoomUnlockSettings& settings, RoomLockState seen) {
    switch (seen) {
        case RoomLockState::Locked:
            return settings.IsUnlockInProgress();
        case RoomLockState::LockedInProgress_NoBar:
            return settings.ShowProgressBar();
        case RoomLockState::LockedInProgress:
            return settings.IsUnlocked() ||
                   settings.PrevLeftAnimalCountToUnlock() != settings.LeftAnimalCountToUnlock();
        case RoomLockState::Undefined:
        case RoomLockState::Unlocked:
            return false;
    }
    return false;
}

}

void DollhouseRoomLock::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("progressTime", progressTime);
    field("progressEase", progressEase);
    field("lockSpritesToFadeOut", lockSpritesToFadeOut);
    field("fadeOutTime", fadeOutTime);
    field("extraLockPart", extraLockPart);
    field("animator", animator);
    field("enterButton", enterButton);
    field("particles", particles);
    field("particlesTrigger", particlesTrigger);
    field("kapPrefab", kapPrefab);
    field("kapScale", kapScale);
    field("kapSpawnDelay", kapSpawnDelay);
    field("delayAfterSpawningKaps", delayAfterSpawningKaps);
    field("kapSpawnOffset", kapSpawnOffset);
    field("circlePlacementSettings", circlePlacementSettings);
    field("lockKapPrefab", lockKapPrefab);
    field("hexPlacementSettings", hexPlacementSettings);
    field("lockSfx", lockSfx);
    field("lockKapsAppearSfx", lockKapsAppearSfx);
    field("kapAppearSfx", kapAppearSfx);
    field("kapAcquireSfx", kapAcquireSfx);
    field("unlockSfx", unlockSfx);
}

void DollhouseRoomLock::OnEnable() {
    Listen(particlesTrigger->OnEventTriggered, [this] { particles->Play(); });
}

// --- as the player saw it last -----------------------------------------------------------------------------

void DollhouseRoomLock::Init(DollhouseRoomType roomType) {
    settings = Rooms::RoomUnlockController::Instance->TryGetRoomUnlockSettings(roomType);
    const RoomLockState seen = settings ? StateSeenLast(*settings) : RoomLockState::Undefined;
    SetState(seen);
}

void DollhouseRoomLock::SetState(RoomLockState state) {
    lockState = state;
    EnableLock(IsLocked());
    const bool hasPlaces =
        state == RoomLockState::LockedInProgress_NoBar || state == RoomLockState::LockedInProgress;
    animator->Object().SetActive(!hasPlaces);
    if (state == RoomLockState::Locked) animator->Play("Idle");
    if (hasPlaces) TrySpawnRoomLockKaps(false);
}

void DollhouseRoomLock::EnableLock(bool enable) {
    Object().SetActive(enable);
    if (extraLockPart) extraLockPart->SetActive(enable);
}

void DollhouseRoomLock::TrySpawnRoomLockKaps(bool hide) {
    if (!roomLockKaps.empty()) return;
    const int count = settings->AnimalCountToUnlock();
    auto positions = Shared::HexPlacement::GetPositions(Object().Position(), hexPlacementSettings, count);
    std::ranges::sort(positions, {}, [](vec3 position) { return std::pair(position.y, position.x); });
    const int filled = count - settings->PrevLeftAnimalCountToUnlock();
    for (const vec3 position : positions) {
        RoomLockKap& kap = engine::Instantiate(*lockKapPrefab, &Object());
        const int place = static_cast<int>(roomLockKaps.size());
        if (place < filled) {
            kap.SetAsUnlocked(settings->GetPrevAnimalKey(place));
        } else {
            kap.SetAsLocked();
        }
        kap.Object().SetPosition(position);
        if (hide) kap.Hide(0);
        roomLockKaps.push_back(kap);
    }
}

bool DollhouseRoomLock::ShouldUpdateProgress() const {
    return settings && HasNews(*settings, lockState);
}

// --- what has come since -----------------------------------------------------------------------------------

void DollhouseRoomLock::UpdateProgress(Action onAnimationEnded) {
    if (!ShouldUpdateProgress()) return onAnimationEnded();
    Run(PlayUpdate(std::move(onAnimationEnded)));
}

Routine DollhouseRoomLock::PlayUpdate(Action onAnimationEnded) {
    const int total = settings->AnimalCountToUnlock();
    const int leftBefore = settings->PrevLeftAnimalCountToUnlock();
    const int left = settings->LeftAnimalCountToUnlock();
    if (lockState == RoomLockState::Locked) co_await OpenPadlock();
    lockState = RoomLockState::LockedInProgress;

    if (left != leftBefore) co_await FillPlaces(std::max(total - leftBefore, 0));
    if (left <= 0) co_await Open();
    onAnimationEnded();
    if (IsLocked()) co_return;
    while (particles->IsPlaying()) co_await NextFrame;
    EnableLock(false);
}

Routine DollhouseRoomLock::OpenPadlock() {
    Play(lockSfx);
    animator->Play("Disappear");
    co_await Seconds(animator->Length("Disappear"));
    animator->Object().SetActive(false);
    TrySpawnRoomLockKaps(true);
    Play(lockKapsAppearSfx);
    for (const auto& kap : roomLockKaps) kap->Show(APPEAR_TIME);
    co_await Seconds(APPEAR_TIME);
}

Routine DollhouseRoomLock::FillPlaces(int firstPlace) {
    // There may be more than this room has places for: they count for the next one.
    std::vector<std::string> animals = settings->GetNewAnimals();
    const std::size_t free = roomLockKaps.size() - std::min<std::size_t>(firstPlace, roomLockKaps.size());
    if (animals.size() > free) animals.resize(free);

    const auto arc = Shared::CirclePlacement::GetPositions(
        Object().Position() + kapSpawnOffset, circlePlacementSettings, static_cast<int>(animals.size()));
    std::vector<Ref<DollhouseKap>> kaps;
    for (std::size_t i = 0; i < animals.size(); ++i) {
        DollhouseKap& kap = engine::Instantiate(*kapPrefab, Object().Parent());
        kap.SetSortingOrder(0);
        kap.Appear(animals[i], arc[i], kapScale, APPEAR_TIME);
        kap.Glow(APPEAR_TIME, kapSpawnDelay);
        Play(kapAppearSfx);
        kaps.push_back(kap);
        co_await Seconds(kapSpawnDelay);
    }
    co_await Seconds(delayAfterSpawningKaps);

    for (std::size_t i = 0; i < kaps.size(); ++i) {
        RoomLockKap& place = *roomLockKaps[firstPlace + i];
        const vec3 target = place.Object().Position() - vec3(0, 0, BEFORE_PLACE);
        kaps[i]->HideGlow(progressTime, 0);
        kaps[i]->MoveTo(target, place.ScaleMultiplier(), progressTime, progressEase);
        co_await Seconds(progressTime);
        Play(kapAcquireSfx);
        place.SetAsUnlocked(animals[i]);
        place.PlayPoofParticles(true);
        kaps[i]->Object().Destroy();
    }
    co_await Seconds(DELAY_BEFORE_OPENING);
}

Routine DollhouseRoomLock::Open() {
    lockState = RoomLockState::Unlocked;
    Play(unlockSfx);
    for (const auto& kap : roomLockKaps) {
        kap->PlayPoofParticles(false);
        kap->Hide(fadeOutTime);
    }
    co_await Tween::Value<float>(this, 1, 0, fadeOutTime, {this, &DollhouseRoomLock::SetSpritesAlpha});
}

void DollhouseRoomLock::SetSpritesAlpha(float alpha) {
    for (const auto& sprite : lockSpritesToFadeOut) sprite->SetColor(engine::Color().WithAlpha(alpha));
}

}
