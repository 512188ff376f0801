#pragma once
#include "tessary/dollhouse/items/animation/ItemSpineAnimationsController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

/// Two skeletons that move as one, with the guest between them: `skeletonAnimation` with door and laundry
/// lies before it, `drum` behind it.
class WashingMachineAnimationsController : public ItemSpineAnimationsController {
public:
    void Pause() override;
    void Resume() override;
    bool HasItemsInside() const { return hasItemsInside; }

    void PlayIdleAnimation() override { PlayIdleEmptyAnimation(); }
    void PlayIdleEmptyAnimation();
    void PlayIdleFullAnimation();
    /// The door opens, laundry flies in, the door closes. The first callback comes when it has arrived.
    engine::TrackEntryRef PlayClickAnimation(Action onAddedItems = {}, Action onAnimationCompleted = {});
    void PlayActiveAnimation();
    engine::TrackEntryRef PlayObjectAppearAnimation();

    /// Some laundry, or none.
    void SetRandomSkin();
    void ResetSkin();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void OnSkeletonEvent(engine::TrackEntry& entry, const std::string& name);
    engine::TrackEntryRef Play(const std::string& name, bool loop, Action onComplete = {});

    Ref<engine::SkeletonRenderer> drum;
    Ref<engine::ParticleSystem> bubbles;
    std::string idleEmptyAnim;
    std::string idleFullAnim;
    std::string activeAnim;
    std::string clickAnim;
    std::string objectAppearAnim;
    std::string defaultSkinName;
    /// One for each load of laundry.
    std::vector<std::string> objectSkinNames;
    Sfx throwItemsInsideSfx;
    Sfx openSfx;
    Sfx closeSfx;
    Sfx activeNormalSfx;
    /// With laundry inside.
    Sfx activeIntenseSfx;
    Sfx finishedSfx;

    bool hasItemsInside = false;
    KeptSound activeSound;
};

}
