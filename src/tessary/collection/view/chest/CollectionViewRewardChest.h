#pragma once
#include <string>
#include <vector>

#include "engine/objects/Pool.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/collection/view/chest/RewardCoin.h"
#include "tessary/collection/view/chest/RewardKap.h"
#include "tessary/collection/view/chest/RewardMode.h"

namespace engine {
class AudioClip;
class Button;
class Image;
class ParticleSystem;
}
namespace Tessary::Shared {
class CoinsBar;
class RewardChestAnimationsControllerUI;
}
namespace Tessary::Shared::UI {
class ButtonBase;
}

namespace Tessary::Collection {

class CollectionKap;
class KapShelf;
class RewardCoinsDataList;

/// The chest that opens before the collection. What it holds was saved when it was claimed; here it is only
/// shown: kaps fly one by one to their animals, and coins to the counter.
class CollectionViewRewardChest : public Component {
public:
    void SetReferences(KapShelf& newShelf, Ref<Shared::CoinsBar> newCoinsBar);

    /// A chest after the current one exists.
    bool HasRewardsRemaining() const;
    /// Opens the next chest for the player and pays the coins of the level, if there is one. All of it is
    /// saved at once.
    void ClaimRewards(std::optional<int> levelNumber);
    std::vector<std::string> GetCurrentAndNextRewards() const;
    /// The coins of the last claim, as long as they have not been counted.
    int AddedCoinsCount() const { return addedCoinsCount; }

    /// The collection lacks what was claimed last until the chest has shown it, or is hidden. So this comes
    /// right before the chest is shown.
    void HoldRewardsBack();
    /// Shows what was claimed last.
    void Init(RewardMode newMode);
    void SetActive(bool active);
    /// The animal of each piece since `Init`.
    const std::vector<std::string>& GetAllClaimedRewards() const { return allRewards; }
    Shared::UI::ButtonBase& CollectButton() const { return *collectButton; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine ShowClaimedChest();
    Routine ShowExtraChest();
    /// With all that flies out of it, until everything is in its place.
    Routine OpenChest();
    void CompleteOrOfferAnother();
    void Complete();

    void OnCollectButtonClicked();
    void OnAdButtonClicked();
    void OnAdFinished(bool wasWatched);
    void OnCloseButtonClicked();
    void SetPace(float newPace);

    void ShowChestWithButton(Shared::UI::ButtonBase& button);
    static void HideButton(Shared::UI::ButtonBase& button, float time);
    void TrackClick(const Shared::UI::ButtonBase& button) const;

    void LiftKaps();
    void PutKapsBack();
    void FlyRewardKaps();
    void FlyRewardCoins();
    void Fly(RewardBase& reward, vec3 target, float delay, Action onLanded);
    void OnKapLanded(const std::string& animalKey);
    void OnCoinLanded();
    Routine Pause(float seconds);

    Ref<Shared::RewardChestAnimationsControllerUI> rewardChestAnimController;
    Ref<engine::Image> rewardsOverlay;
    /// They wait for the lid by themselves.
    Ref<engine::ParticleSystem> openParticles;
    Ref<engine::ParticleSystem> chestResetParticles;
    Asset<engine::AudioClip> chestResetParticlesSfx;
    /// Beside the offer of another chest.
    Ref<SceneObject> collectMore;
    Ref<Shared::UI::ButtonBase> collectButton;
    Ref<Shared::UI::ButtonBase> adButton;
    Ref<Shared::UI::ButtonBase> closeButton;
    /// Covers everything while rewards fly.
    Ref<engine::Button> hurryButton;
    Ref<RewardKap> rewardKapPrefab;
    Ref<RewardCoin> rewardCoinPrefab;
    /// Rewards start from it and lie below it.
    Ref<SceneObject> rewardsPos;
    Asset<RewardCoinsDataList> rewardCoinsDataList;
    /// One after the other, each higher than the one before.
    std::vector<Asset<engine::AudioClip>> kapLandsSfx;
    // Seconds.
    float showAndHideTime = 0.5f;
    float delayBeforeKapFlights = 0;
    float delayBetweenKapFlights = 0.2f;
    /// In addition, before the first piece of another animal.
    float delayBetweenKapGroupFlights = 0.2f;
    float delayAfterKapFlights = 0.5f;

    Ref<KapShelf> shelf;
    Ref<Shared::CoinsBar> coinsBar;
    bool isInitialized = false;
    RewardMode mode;
    /// The animal of each piece in the chest that is shown.
    std::vector<std::string> rewards;
    std::vector<std::string> allRewards;
    int addedCoinsCount = 0;

    /// A kap of the grid that lies above the darkened rest, and its place among the others.
    struct LiftedKap {
        Ref<CollectionKap> kap;
        int index = 0;
    };
    std::vector<LiftedKap> liftedKaps;
    engine::Pool<RewardKap> rewardKapsPool;
    engine::Pool<RewardCoin> rewardCoinsPool;
    std::vector<Ref<RewardBase>> flying;
    std::size_t landedKaps = 0;
    /// How much faster everything goes for a child that taps.
    float pace = 1;
    RoutineHandle sequence;
    engine::TweenSlot collectMoreScaling;
    engine::TweenSlot overlayFading;
};

}
