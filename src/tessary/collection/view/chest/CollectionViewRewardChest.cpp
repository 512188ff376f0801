#include "tessary/collection/view/chest/CollectionViewRewardChest.h"

#include <algorithm>

#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/ads/AdLocation.h"
#include "tessary/analytics/ads/AdServicesWrapper.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/view/chest/KapShelf.h"
#include "tessary/collection/view/chest/RewardCoinsDataList.h"
#include "tessary/collection/view/kaps/CollectionKap.h"
#include "tessary/shared/animation/characters/RewardChestAnimationsControllerUI.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"

using engine::Tween;
using Tessary::Shared::AudioController;
using Tessary::Shared::UI::ButtonBase;

namespace Tessary::Collection {

namespace {

const engine::Registered<CollectionViewRewardChest> registered{"CollectionViewRewardChest"};

constexpr float OverlayAlpha = 0.5f;
constexpr float CoinsBarTime = 0.3f;
/// How much faster everything goes for a child that taps.
constexpr float HurriedPace = 3;

}

void CollectionViewRewardChest::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rewardChestAnimController", rewardChestAnimController);
    field("rewardsOverlay", rewardsOverlay);
    field("openParticles", openParticles);
    field("chestResetParticles", chestResetParticles);
    field("chestResetParticlesSfx", chestResetParticlesSfx);
    field("collectMore", collectMore);
    field("collectButton", collectButton);
    field("adButton", adButton);
    field("closeButton", closeButton);
    field("hurryButton", hurryButton);
    field("rewardKapPrefab", rewardKapPrefab);
    field("rewardCoinPrefab", rewardCoinPrefab);
    field("rewardsPos", rewardsPos);
    field("rewardCoinsDataList", rewardCoinsDataList);
    field("kapLandsSfx", kapLandsSfx);
    field("showAndHideTime", showAndHideTime);
    field("delayBeforeKapFlights", delayBeforeKapFlights);
    field("delayBetweenKapFlights", delayBetweenKapFlights);
    field("delayBetweenKapGroupFlights", delayBetweenKapGroupFlights);
    field("delayAfterKapFlights", delayAfterKapFlights);
}

void CollectionViewRewardChest::SetReferences(KapShelf& newShelf, Ref<Shared::CoinsBar> newCoinsBar) {
    shelf = newShelf;
    coinsBar = newCoinsBar;
}

void CollectionViewRewardChest::OnEnable() {
    Listen(collectButton->OnClick, &CollectionViewRewardChest::OnCollectButtonClicked);
    Listen(adButton->OnClick, &CollectionViewRewardChest::OnAdButtonClicked);
    Listen(closeButton->OnClick, &CollectionViewRewardChest::OnCloseButtonClicked);
    Listen(hurryButton->OnClick, &CollectionViewRewardChest::SetPace, HurriedPace);
}

void CollectionViewRewardChest::OnDisable() {
    // Whatever cut it short, the collection shows all that was won.
    flying.clear();
    for (const std::string& animal : rewards)
        AnimalManager::Instance->GetAnimal(animal)->ShowHeldBackPieces(1);
    PutKapsBack();
    // With its sound.
    rewardChestAnimController->Hide(0);
}

// --- what was won ------------------------------------------------------------------------------------------

bool CollectionViewRewardChest::HasRewardsRemaining() const {
    return RewardManager::Instance->HasRewardsRemaining();
}

void CollectionViewRewardChest::ClaimRewards(std::optional<int> levelNumber) {
    addedCoinsCount = levelNumber ? rewardCoinsDataList->TryGetCoinsReward(*levelNumber).value_or(0) : 0;
    if (addedCoinsCount > 0) Shared::CoinsController::Instance->AddCoins(addedCoinsCount, true);
    RewardManager::Instance->ClaimNextReward();
}

void CollectionViewRewardChest::HoldRewardsBack() {
    rewards = RewardManager::Instance->GetCurrentReward();
    for (const std::string& animal : rewards) AnimalManager::Instance->ReduceCollectedPieces(animal, 1);
}

std::vector<std::string> CollectionViewRewardChest::GetCurrentAndNextRewards() const {
    std::vector<std::string> animals = RewardManager::Instance->GetCurrentReward();
    if (HasRewardsRemaining())
        for (std::string& animal : RewardManager::Instance->GetNextReward())
            animals.push_back(std::move(animal));
    return animals;
}

// --- the sequence ------------------------------------------------------------------------------------------

void CollectionViewRewardChest::Init(RewardMode newMode) {
    if (!std::exchange(isInitialized, true)) rewardChestAnimController->Init();
    mode = std::move(newMode);
    allRewards = rewards;

    rewardChestAnimController->Hide(0);
    for (ButtonBase* button : {collectButton.Get(), adButton.Get(), closeButton.Get()})
        HideButton(*button, 0);
    hurryButton->Object().SetActive(false);
    collectMoreScaling.Cancel();
    collectMore->SetLocalScale(0);
    overlayFading.Cancel();
    rewardsOverlay->SetColor(rewardsOverlay->GetColor().WithAlpha(0));
    rewardChestAnimController->PlayIdleAnimation();
    Stop(sequence);
    sequence = Run(ShowClaimedChest());
}

void CollectionViewRewardChest::SetActive(bool active) {
    Object().SetActive(active);
    rewardsOverlay->Object().SetActive(active);
    closeButton->Object().SetActive(false);
}

Routine CollectionViewRewardChest::ShowClaimedChest() {
    engine::Answer<> scrolled;
    shelf->ScrollToRewards(rewards, 0, scrolled);
    co_await scrolled;
    overlayFading = Tween::Fade(*rewardsOverlay, OverlayAlpha, showAndHideTime);
    ShowChestWithButton(*collectButton);
}

void CollectionViewRewardChest::OnCollectButtonClicked() {
    AudioController::PlayButtonClick();
    TrackClick(*collectButton);
    HideButton(*collectButton, showAndHideTime);
    sequence = Run(OpenChest());
}

Routine CollectionViewRewardChest::OpenChest() {
    SetPace(1);
    hurryButton->Object().SetActive(true);
    openParticles->Play();
    engine::Answer<> open;
    rewardChestAnimController->PlayOpenAnimation(open);
    co_await open;

    LiftKaps();
    FlyRewardKaps();
    FlyRewardCoins();
    co_await engine::Until([this] { return flying.empty(); });
    coinsBar->TryHide(CoinsBarTime, delayAfterKapFlights);
    co_await Pause(delayAfterKapFlights);

    SetPace(1);
    hurryButton->Object().SetActive(false);
    PutKapsBack();
    CompleteOrOfferAnother();
}

void CollectionViewRewardChest::CompleteOrOfferAnother() {
    if (!mode.offerRewardWithAd || !HasRewardsRemaining()) return Complete();
    rewardChestAnimController->Hide(0);
    chestResetParticles->Play();
    AudioController::PlayOnce(chestResetParticlesSfx);
    rewardChestAnimController->PlayIdleAnimation();
    shelf->EnableScrollRectInteraction(true);
    ShowChestWithButton(*adButton);
    closeButton->SetInteractable(true);
    closeButton->Show(showAndHideTime, 0);
    collectMoreScaling =
        Tween::Scale(*collectMore, vec3(1), showAndHideTime, {.easing = engine::Ease::OutBack});
}

void CollectionViewRewardChest::Complete() {
    // One that was refused would rattle on behind the card.
    rewardChestAnimController->StopIdleSfx();
    std::exchange(mode.onRewardSequenceCompleted, {})();
}

// --- another chest for an advertisement --------------------------------------------------------------------

void CollectionViewRewardChest::OnAdButtonClicked() {
    AudioController::PlayButtonClick();
    shelf->EnableScrollRectInteraction(false);
    TrackClick(*adButton);
    const std::string level = mode.levelNumber ? std::to_string(*mode.levelNumber) : "";
    if (!Analytics::AdServicesWrapper::PlayAdRewarded(Quillory::AdLocation::KEYWORD_WATCH_AD_BUTTON,
                                                      {this, &CollectionViewRewardChest::OnAdFinished},
                                                      "Extra reward", level))
        return;
    // A tap beside the ad must not end what it pays for.
    adButton->SetInteractable(false);
    closeButton->SetInteractable(false);
}

void CollectionViewRewardChest::OnAdFinished(bool wasWatched) {
    if (!wasWatched) return Complete();
    mode.offerRewardWithAd = false;
    ClaimRewards({});
    HoldRewardsBack();
    allRewards.insert(allRewards.end(), rewards.begin(), rewards.end());
    HideButton(*adButton, 0);
    HideButton(*closeButton, 0);
    collectMoreScaling.Cancel();
    collectMore->SetLocalScale(0);
    sequence = Run(ShowExtraChest());
}

Routine CollectionViewRewardChest::ShowExtraChest() {
    engine::Answer<> scrolled;
    shelf->ScrollToRewards(rewards, 0, scrolled);
    co_await scrolled;
    co_await OpenChest();
}

void CollectionViewRewardChest::OnCloseButtonClicked() {
    AudioController::PlayButtonClick();
    HideButton(*adButton, showAndHideTime);
    HideButton(*closeButton, showAndHideTime);
    Complete();
}

// --- buttons -----------------------------------------------------------------------------------------------

void CollectionViewRewardChest::ShowChestWithButton(ButtonBase& button) {
    rewardChestAnimController->Show(showAndHideTime);
    button.SetInteractable(true);
    button.Show(showAndHideTime, 0);
    if (mode.allowAutoCompletion)
        button.SetAutoClickTimer(showAndHideTime + ButtonBase::DEFAULT_AUTO_CLICK_TIME);
}

void CollectionViewRewardChest::HideButton(ButtonBase& button, float time) {
    button.SetInteractable(false);
    button.Hide(time, 0);
}

void CollectionViewRewardChest::TrackClick(const ButtonBase& button) const {
    if (mode.isCoreGameTutorial && mode.levelNumber)
        Analytics::OnboardingAnalytics::TrackClickedToCollectPrize(*mode.levelNumber, button.ClickWasAuto());
}

void CollectionViewRewardChest::SetPace(float newPace) {
    pace = newPace;
    rewardChestAnimController->Object().Get<engine::SkeletonGraphic>().timeScale = pace;
    for (const auto& reward : flying) reward->SetPace(pace);
}

Routine CollectionViewRewardChest::Pause(float seconds) {
    for (float waited = 0; waited < seconds; waited += engine::Time::Delta() * pace)
        co_await engine::NextFrame;
}

// --- flights -----------------------------------------------------------------------------------------------

void CollectionViewRewardChest::LiftKaps() {
    shelf->EnableLayoutGroup(false);
    for (const std::string& animal : rewards) {
        const Ref<CollectionKap> kap = shelf->GetKap(animal);
        if (!kap || std::ranges::find(liftedKaps, kap, &LiftedKap::kap) != liftedKaps.end()) continue;
        liftedKaps.push_back({kap, kap->Object().SiblingIndex()});
    }
    for (const LiftedKap& lifted : liftedKaps) {
        lifted.kap->Object().SetParent(&Object());
        lifted.kap->Object().SetFirstSibling();
    }
}

void CollectionViewRewardChest::PutKapsBack() {
    if (liftedKaps.empty()) return;
    for (const LiftedKap& lifted : std::exchange(liftedKaps, {})) {
        lifted.kap->Object().SetParent(&shelf->ItemParent());
        lifted.kap->Object().SetSiblingIndex(lifted.index);
    }
    shelf->EnableLayoutGroup(true);
}

void CollectionViewRewardChest::FlyRewardKaps() {
    landedKaps = 0;
    float delay = delayBeforeKapFlights;
    const std::string* previous = nullptr;
    for (const std::string& animal : rewards) {
        const Ref<CollectionKap> target = shelf->GetKap(animal);
        if (!target) continue;
        if (previous && *previous != animal) delay += delayBetweenKapGroupFlights;
        previous = &animal;
        RewardKap& kap = rewardKapsPool.Take(*rewardKapPrefab, rewardsPos.Get());
        kap.Initialize(animal);
        Fly(kap, target->Object().Position(), delay, {this, [this, animal] { OnKapLanded(animal); }});
        delay += delayBetweenKapFlights;
    }
}

void CollectionViewRewardChest::FlyRewardCoins() {
    if (addedCoinsCount == 0) return;
    coinsBar->Show(CoinsBarTime, 0);
    float delay = delayBeforeKapFlights;
    for (int i = 0; i < addedCoinsCount; ++i) {
        Fly(rewardCoinsPool.Take(*rewardCoinPrefab, rewardsPos.Get()), coinsBar->GetCoinTargetPosition(),
            delay, {this, &CollectionViewRewardChest::OnCoinLanded});
        delay += delayBetweenKapFlights;
    }
}

void CollectionViewRewardChest::Fly(RewardBase& reward, vec3 target, float delay, Action onLanded) {
    reward.Reset();
    reward.SetPace(pace);
    flying.push_back(reward);
    reward.FlyToPosition(target, delay, {this, [this, &reward, onLanded] {
                                             std::erase(flying, Ref<RewardBase>(reward));
                                             onLanded();
                                             reward.Disable();
                                         }});
}

void CollectionViewRewardChest::OnKapLanded(const std::string& animalKey) {
    AudioController::PlayOnce(kapLandsSfx[std::min(landedKaps++, kapLandsSfx.size() - 1)]);
    shelf->OnAddKapPiece(animalKey);
}

void CollectionViewRewardChest::OnCoinLanded() {
    --addedCoinsCount;
    coinsBar->Add(1, true);
    coinsBar->PlayCollectEffect();
}

}
