#pragma once
#include <vector>

#include "engine/objects/routines/Tween.h"
#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Button;
}
namespace Tessary::Shared::UI {
class HintHand;
class PopupsController;
}

namespace Tessary::Collection {

class AnimatedEggUI;
class LevelRewardCollectionEntry;
class LevelRewardCollectionPopup;
class RewardChest;

/// Presents the reward chest that was claimed last: its pieces fly into a small collection, where a complete
/// animal hatches under the child's taps. One more chest can be had for an advertisement.
class LevelRewardPopup : public Shared::UI::PopupBase {
public:
    /// Before the popup is shown. `newOnClose` comes once.
    void Initialize(int newLevelNumber, bool offerExtraReward, Action newOnClose, bool newAllowAutoClose);
    float DelayUntilRewardButtonIsShown() const { return chestShowDelay + showAndHideTime; }
    void Close() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetRewards();
    void ResetContent();
    Routine ShowChest();
    void OnRewardButtonClicked();

    Routine OpenChest();
    void FlyKaps();

    Routine HatchOrGoOn();
    Routine HatchInTheMiddle(Ref<LevelRewardCollectionEntry> entry);
    void OnTap();
    /// For the next tap, but no longer than so many seconds.
    Routine WaitForTap(float seconds);
    void ShowHint();

    void GoOn();
    void OfferExtraReward();
    void HideExtraReward(float time);
    void OnExtraRewardClaimed();
    void OnAdFinished(bool wasWatched);

    Ref<Shared::UI::PopupsController> popupsController;
    Ref<Shared::UI::HintHand> hintHand;
    Ref<LevelRewardCollectionPopup> collectionPopup;
    Ref<AnimatedEggUI> animatedEgg;
    Ref<RewardChest> rewardChest;
    Ref<Shared::UI::ButtonBase> rewardButton;
    Ref<Shared::UI::ButtonBase> extraRewardClaimButton;
    Ref<Shared::UI::ButtonBase> extraRewardCloseButton;
    Ref<SceneObject> extraRewardStaticGraphicTransform;
    /// Covers everything while an egg hatches.
    Ref<engine::Button> tapArea;

    // Seconds.
    float chestShowDelay = 0.5f;
    float delayBeforeKapEntryHighlight = 0.2f;
    float delayBeforeKapFlights = 0.2f;
    float delayBetweenKapFlights = 0.15f;
    /// In addition, before the first piece of another animal.
    float delayBetweenKapGroupFlights = 0.2f;
    float delayAfterKapFlights = 0.4f;
    float showAndHideTime = 0.3f;
    float hatchingKapEntryCenterScale = 2;
    float hatchingKapEntryCenterFlightTime = 0.6f;
    float firstHatchingStepWaitTime = 8;
    float hatchingStepWaitTime = 3;
    float hatchingStepClickDelay = 0.3f;
    float afterHatchingWaitTime = 1;
    float afterHatchingClickWaitTime = 3;
    float extraRewardChestShowTime = 0.4f;

    Asset<engine::AudioClip> collectionAddSfx;
    std::vector<Asset<engine::AudioClip>> crackSfxList;
    Asset<engine::AudioClip> hatchingPoofSfx;
    float hatchingPoofSfxVolume = 1;
    Ref<SceneObject> crackParticlesPrefab;
    vec3 crackParticlesOffset{0};

    int levelNumber = 0;
    bool canShowExtraReward = false;
    bool isExtraReward = false;
    bool allowAutoClose = false;
    Action onClose;
    int flyingKaps = 0;
    int taps = 0;
    engine::TweenSlot graphicScaling;
    engine::TweenSlot entryMoving;
    engine::TweenSlot entryScaling;
};

}
