#pragma once
#include "engine/maths/Easing.h"
#include "tessary/shared/maths/Placement.h"
#include "tessary/shared/world/DollhouseRoomType.h"
#include "tessary/Tessary.h"

namespace engine {
class Animator;
class AudioClip;
class ParticleSystem;
class SpriteRenderer;
}
namespace Tessary::Rooms {
class RoomUnlockSettings;
}
namespace Tessary::Shared {
class AnimationEventTrigger;
}

namespace Tessary::Dollhouse {

class DollhouseKap;
class RoomEnterButton;
class RoomLockKap;

enum class RoomLockState {
    Undefined,
    /// The padlock sleeps.
    Locked,
    /// Places for animals are shown, all of them empty.
    LockedInProgress_NoBar,
    LockedInProgress,
    Unlocked
};

/// What lies over a closed room: a padlock, and once it is the room's turn a place for each animal that opens
/// it. New animals fly to their places one after another; with the last one the room opens.
class DollhouseRoomLock : public Component {
public:
    /// As the player saw it last.
    void Init(DollhouseRoomType roomType);
    bool IsLocked() const { return lockState != RoomLockState::Unlocked; }
    /// The padlock.
    RoomEnterButton& EnterButton() const { return *enterButton; }
    /// Something has come since.
    bool ShouldUpdateProgress() const;
    /// Shows what has come, and calls back once, also when that is nothing.
    void UpdateProgress(Action onAnimationEnded);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void SetState(RoomLockState state);
    void EnableLock(bool enable);
    Routine PlayUpdate(Action onAnimationEnded);
    Routine OpenPadlock();
    /// All new animals appear around the lock, then each takes its place.
    Routine FillPlaces(int firstPlace);
    Routine Open();
    /// Once in the life of the lock; those that the player has seen are filled.
    void TrySpawnRoomLockKaps(bool hide);
    void SetSpritesAlpha(float alpha);

    // --- authored ----------------------------------------------------------------------------------------
    /// Of an animal to its place.
    float progressTime = 0.3f;
    engine::Ease progressEase = engine::Ease::InOutSine;
    std::vector<Ref<engine::SpriteRenderer>> lockSpritesToFadeOut;
    float fadeOutTime = 0.5f;
    /// Shown and hidden with the lock; may be nothing.
    Ref<SceneObject> extraLockPart;
    /// The padlock, with the clips "Idle" and "Disappear".
    Ref<engine::Animator> animator;
    Ref<RoomEnterButton> enterButton;
    Ref<engine::ParticleSystem> particles;
    Ref<Shared::AnimationEventTrigger> particlesTrigger;

    Ref<DollhouseKap> kapPrefab;
    float kapScale = 0.5f;
    /// From one new animal to the next.
    float kapSpawnDelay = 0.2f;
    float delayAfterSpawningKaps = 0.4f;
    /// Where new animals appear, from the middle of the lock.
    vec3 kapSpawnOffset{0};
    Shared::CirclePlacementSettings circlePlacementSettings;
    Ref<RoomLockKap> lockKapPrefab;
    Shared::HexPlacementSettings hexPlacementSettings;

    Asset<engine::AudioClip> lockSfx;
    Asset<engine::AudioClip> lockKapsAppearSfx;
    Asset<engine::AudioClip> kapAppearSfx;
    Asset<engine::AudioClip> kapAcquireSfx;
    Asset<engine::AudioClip> unlockSfx;

    // --- now ---------------------------------------------------------------------------------------------
    RoomLockState lockState = RoomLockState::Undefined;
    /// Nothing for a room that has no lock.
    const Rooms::RoomUnlockSettings* settings = nullptr;
    /// From the bottom row up, each from left to right.
    std::vector<Ref<RoomLockKap>> roomLockKaps;
};

}
