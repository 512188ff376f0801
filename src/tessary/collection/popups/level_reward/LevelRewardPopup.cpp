#include "tessary/collection/popups/level_reward/LevelRewardPopup.h"

#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/ads/AdLocation.h"
#include "tessary/analytics/ads/AdServicesWrapper.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/popups/level_reward/AnimatedEggUI.h"
#include "tessary/collection/popups/level_reward/LevelRewardCollectionEntry.h"
#include "tessary/collection/popups/level_reward/LevelRewardCollectionPopup.h"
#include "tessary/collection/popups/level_reward/RewardChest.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/view/chest/RewardKap.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/hints/HintHand.h"

using engine::Ease;
using engine::Time;
using engine::Tween;
using Tessary::Shared::AudioController;

namespace Tessary::Collection {

namespace {

const engine::Registered<LevelRewardPopup> registered{"LevelRewardPopup"};

constexpr float GRID_APPEAR_TIME = 0.5f;
constexpr float HINT_DELAY = 3;
/// The buttons of the extra chest come a little after it.
constexpr float EXTRA_BUTTONS_TIME = 1.1f;

}

void LevelRewardPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("popupsController", popupsController);
    field("hintHand", hintHand);
    field("collectionPopup", collectionPopup);
    field("animatedEgg", animatedEgg);
    field("rewardChest", rewardChest);
    field("rewardButton", rewardButton);
    field("extraRewardClaimButton", extraRewardClaimButton);
    field("extraRewardCloseButton", extraRewardCloseButton);
    field("extraRewardStaticGraphicTransform", extraRewardStaticGraphicTransform);
    field("tapArea", tapArea);
    field("chestShowDelay", chestShowDelay);
    field("delayBeforeKapEntryHighlight", delayBeforeKapEntryHighlight);
    field("delayBeforeKapFlights", delayBeforeKapFlights);
    field("delayBetweenKapFlights", delayBetweenKapFlights);
    field("delayBetweenKapGroupFlights", delayBetweenKapGroupFlights);
    field("delayAfterKapFlights", delayAfterKapFlights);
    field("showAndHideTime", showAndHideTime);
    field("hatchingKapEntryCenterScale", hatchingKapEntryCenterScale);
    field("hatchingKapEntryCenterFlightTime", hatchingKapEntryCenterFlightTime);
    field("firstHatchingStepWaitTime", firstHatchingStepWaitTime);
    field("hatchingStepWaitTime", hatchingStepWaitTime);
    field("hatchingStepClickDelay", hatchingStepClickDelay);
    field("afterHatchingWaitTime", afterHatchingWaitTime);
    field("afterHatchingClickWaitTime", afterHatchingClickWaitTime);
    field("extraRewardChestShowTime", extraRewardChestShowTime);
    field("collectionAddSfx", collectionAddSfx);
    field("crackSfxList", crackSfxList);
    field("hatchingPoofSfx", hatchingPoofSfx);
    field("hatchingPoofSfxVolume", hatchingPoofSfxVolume);
    field("crackParticlesPrefab", crackParticlesPrefab);
    field("crackParticlesOffset", crackParticlesOffset);
}

// --- coming and going --------------------------------------------------------------------------------------

void LevelRewardPopup::Initialize(int newLevelNumber, bool offerExtraReward, Action newOnClose,
                                  bool newAllowAutoClose) {
    levelNumber = newLevelNumber;
    canShowExtraReward = offerExtraReward;
    isExtraReward = false;
    onClose = std::move(newOnClose);
    allowAutoClose = newAllowAutoClose;
    ResetContent();
    SetRewards();
}

void LevelRewardPopup::SetRewards() {
    const std::vector<std::string> rewards = RewardManager::Instance->GetCurrentReward();
    rewardChest->SetRewards(rewards);
    collectionPopup->Init(rewards);
}

void LevelRewardPopup::ResetContent() {
    collectionPopup->PutEntriesBack();
    rewardChest->ResetChest();
    animatedEgg->Hide();
    tapArea->Object().SetActive(false);
    rewardButton->Hide(0, 0);
    HideExtraReward(0);
}

void LevelRewardPopup::OnEnable() {
    PopupBase::OnEnable();
    Listen(rewardButton->OnClick, &LevelRewardPopup::OnRewardButtonClicked);
    Listen(extraRewardClaimButton->OnClick, &LevelRewardPopup::OnExtraRewardClaimed);
    Listen(extraRewardCloseButton->OnClick, &LevelRewardPopup::OnCloseButtonClick);
    Listen(tapArea->OnClick, &LevelRewardPopup::OnTap);
    if (RewardManager::Instance->HasRewardsRemaining()) {
        Run(ShowChest());
    } else {
        Close();
    }
}

void LevelRewardPopup::OnDisable() {
    PopupBase::OnDisable();
    if (hintHand) hintHand->Hide(true);
}

void LevelRewardPopup::Close() {
    StopAllRoutines();
    PopupBase::Close();
    std::exchange(onClose, {})();
}

Routine LevelRewardPopup::ShowChest() {
    rewardChest->Hide(0);
    collectionPopup->Appear(GRID_APPEAR_TIME);
    co_await Seconds(chestShowDelay);
    rewardChest->Show(showAndHideTime);
    rewardButton->Show(showAndHideTime, 0);
    if (allowAutoClose)
        rewardButton->SetAutoClickTimer(showAndHideTime + Shared::UI::ButtonBase::DEFAULT_AUTO_CLICK_TIME);
}

void LevelRewardPopup::OnRewardButtonClicked() {
    AudioController::PlayButtonClick();
    Analytics::OnboardingAnalytics::TrackClickedToCollectPrize(levelNumber, rewardButton->ClickWasAuto());
    rewardButton->Hide(showAndHideTime, 0);
    Run(OpenChest());
}

// --- the chest ---------------------------------------------------------------------------------------------

Routine LevelRewardPopup::OpenChest() {
    engine::Answer<> open;
    rewardChest->Open(open);
    co_await open;
    co_await Seconds(delayBeforeKapEntryHighlight);
    collectionPopup->LiftRewardedEntries(
        {this, [this](SceneObject& entry) { popupsController->SetInFrontOfFade(entry); }});
    FlyKaps();
    co_await engine::Until([this] { return flyingKaps == 0; });
    rewardChest->Hide(showAndHideTime);
    co_await Seconds(delayAfterKapFlights);
    co_await HatchOrGoOn();
}

void LevelRewardPopup::FlyKaps() {
    float delay = delayBeforeKapFlights;
    const RewardKap* previous = nullptr;
    for (const auto& kap : rewardChest->FilledKaps()) {
        const auto target = collectionPopup->FindRewarded(kap->RewardKey());
        if (!target) continue;
        if (previous && previous->RewardKey() != kap->RewardKey()) delay += delayBetweenKapGroupFlights;
        previous = kap.Get();
        ++flyingKaps;
        kap->FlyToPosition(target->Object().Position(), delay,
                           {this, [this, kap, target] {
                                --flyingKaps;
                                target->AddPiece();
                                kap->Disable();
                                AudioController::PlayOnce(collectionAddSfx);
                            }});
        delay += delayBetweenKapFlights;
    }
}

// --- an egg ------------------------------------------------------------------------------------------------

Routine LevelRewardPopup::HatchOrGoOn() {
    std::vector<Ref<LevelRewardCollectionEntry>> complete;
    for (const auto& entry : collectionPopup->RewardedEntries())
        if (entry->Animal()->IsUnlocked) complete.push_back(entry);
    if (complete.size() > 1) engine::Log::Error("Multiple rewards given at once not implemented yet.");
    if (complete.size() == 1) co_await HatchInTheMiddle(complete.front());
    GoOn();
}

Routine LevelRewardPopup::HatchInTheMiddle(Ref<LevelRewardCollectionEntry> entry) {
    const float flightTime = hatchingKapEntryCenterFlightTime;
    entryMoving = Tween::Move(entry->Object(), Object().Position(), flightTime, {.easing = Ease::InOutQuad});
    entryScaling = Tween::Scale(entry->Object(), vec3(hatchingKapEntryCenterScale), flightTime,
                                {.easing = Ease::InOutQuad});
    co_await Seconds(flightTime / 2);
    entry->ShowEgg(false);
    animatedEgg->Object().SetParent(&entry->Object(), engine::Keep::LocalValues);
    animatedEgg->Show(entry->Animal()->EggSprite);
    co_await Seconds(flightTime / 2);

    tapArea->Object().SetActive(true);
    engine::TweenId hint = engine::After(this, HINT_DELAY, [this] { ShowHint(); });
    for (int step = 0; step < AnimatedEggUI::HATCHING_STEPS; ++step) {
        co_await WaitForTap(step == 0 ? firstHatchingStepWaitTime : hatchingStepWaitTime);
        Tween::Cancel(hint);
        animatedEgg->Crack(step);
        co_await Seconds(hatchingStepClickDelay);
    }
    if (hintHand) hintHand->Hide(false);

    AudioController::PlayOnce(hatchingPoofSfx, hatchingPoofSfxVolume);
    co_await entry->Hatch();
    animatedEgg->Hide();
    animatedEgg->Object().SetParent(&Object(), engine::Keep::LocalValues);
    co_await Seconds(afterHatchingWaitTime);
    co_await WaitForTap(afterHatchingClickWaitTime);
    tapArea->Object().SetActive(false);
}

void LevelRewardPopup::OnTap() {
    ++taps;
    if (!animatedEgg->Object().IsActive()) return;
    AudioController::PlayRandomSound(crackSfxList);
    engine::Instantiate(*crackParticlesPrefab, &animatedEgg->Object()).SetLocalPosition(crackParticlesOffset);
}

void LevelRewardPopup::ShowHint() {
    using Shared::UI::HintHand;
    if (!hintHand) return;
    hintHand->InitTapHint({animatedEgg->Object()}, {});
    hintHand->Appear(true, false);
}

Routine LevelRewardPopup::WaitForTap(float seconds) {
    const int before = taps;
    const double end = Time::Now() + seconds;
    co_await engine::Until([this, before, end] { return taps != before || Time::HasCome(end); });
}

// --- another chest for an advertisement --------------------------------------------------------------------

void LevelRewardPopup::GoOn() {
    if (canShowExtraReward && !isExtraReward && RewardManager::Instance->HasRewardsRemaining()) {
        OfferExtraReward();
    } else {
        Close();
    }
}

void LevelRewardPopup::OfferExtraReward() {
    ResetContent();
    rewardChest->Show(extraRewardChestShowTime);
    const float time = extraRewardChestShowTime * EXTRA_BUTTONS_TIME;
    for (const auto& button : {extraRewardClaimButton, extraRewardCloseButton}) {
        button->SetInteractable(true);
        button->Show(time, 0);
    }
    graphicScaling =
        Tween::Scale(*extraRewardStaticGraphicTransform, vec3(1), time, {.easing = Ease::OutBack});
}

void LevelRewardPopup::HideExtraReward(float time) {
    extraRewardClaimButton->Hide(time, 0);
    extraRewardCloseButton->Hide(time, 0);
    graphicScaling = Tween::Scale(*extraRewardStaticGraphicTransform, vec3(0), time);
}

void LevelRewardPopup::OnExtraRewardClaimed() {
    AudioController::PlayButtonClick();
    if (!Analytics::AdServicesWrapper::PlayAdRewarded(Quillory::AdLocation::KEYWORD_WATCH_AD_BUTTON,
                                                      {this, &LevelRewardPopup::OnAdFinished}, "Extra reward",
                                                      std::to_string(levelNumber)))
        return;
    // A tap beside the ad must not end what it pays for.
    extraRewardClaimButton->SetInteractable(false);
    extraRewardCloseButton->SetInteractable(false);
}

void LevelRewardPopup::OnAdFinished(bool wasWatched) {
    if (!wasWatched) return Close();
    isExtraReward = true;
    RewardManager::Instance->ClaimNextReward();
    SetRewards();
    HideExtraReward(showAndHideTime);
    Run(OpenChest());
}

}
