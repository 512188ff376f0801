// What the player sees of a level in popups: goals, offers, gains and the end.
#include <algorithm>
#include <array>

#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/analytics/ads/AdPopup.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/collection/kaps/KapIcons.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/boosters/BoosterButton.h"
#include "tessary/hexgame/popups/BoosterPopup.h"
#include "tessary/hexgame/popups/CollectPopup.h"
#include "tessary/hexgame/popups/CollectPopupBoosters.h"
#include "tessary/hexgame/popups/GamePausedPopup.h"
#include "tessary/hexgame/popups/LevelCompletedPopup.h"
#include "tessary/hexgame/popups/LevelFailedPopup.h"
#include "tessary/hexgame/ui/HexGameUIController.h"
#include "tessary/hexgame/ui/RefreshCountPanel.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/popups/CountPopups.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/RefreshCount.h"

using Quillory::AdLocation;
using Tessary::Analytics::GameplayAnalytics;
using Tessary::Shared::AudioController;
using Tessary::Shared::UI::PopupBase;
using Tessary::Shared::UI::PopupType;

namespace Tessary::HexGame {

namespace {
constexpr float COINS_BAR_SHOW_TIME = 0.5f;
constexpr float COINS_BAR_HIDE_TIME = 0.1f;
}

PopupBase& HexGameUIController::ShowPopup(PopupType popupType) {
    return popupsController->ShowPopup(popupType);
}

bool HexGameUIController::IsPopupShown() const {
    return popupsController->IsPopupShown();
}

void HexGameUIController::HideActivePopup() {
    popupsController->HideActivePopup();
    popupsController->TryHideCoinsBar(0);
    collectionViewController->Hide(0);
    InvokeOnUIHidden();
}

// --- goals -------------------------------------------------------------------------------------------------

void HexGameUIController::SetCollectPopupReferences(
    Asset<Collection::DollhouseRoomKapIconDataList> iconDataList, Asset<Tiles::TileData> tileData) {
    popupsController->GetPopup<CollectPopup>(PopupType::Collect)
        ->SetReferences(std::move(iconDataList), std::move(tileData),
                        {this, &HexGameUIController::OnBuyBoosterFromCollectPopup});
}

CollectPopup& HexGameUIController::ShowCollectPopup() {
    return *popupsController->ShowPopup<CollectPopup>(PopupType::Collect);
}

// --- rests and ends ----------------------------------------------------------------------------------------

void HexGameUIController::OnPauseButtonClick() {
    // The finger was down already when another popup came, which still needs its answer.
    if (IsPopupShown()) return;
    pauseStart = engine::Time::Now();
    AudioController::PlayButtonClick();
    popupsController->ShowPopup<GamePausedPopup>(PopupType::GamePaused)
        ->Init({this, [this] { OnGoHome(GoHomeLocation::GamePausedPopup, true); }},
               {this, [this] {
                    levelTotalPausedTime += engine::Time::Now() - *pauseStart;
                    pauseStart.reset();
                }});
}

LevelFailedPopup& HexGameUIController::ShowLevelFailedPopup(Action onRestartLevel) {
    auto& popup = *popupsController->ShowPopup<LevelFailedPopup>(PopupType::LevelFailed);
    popup.Init({this, [this] { OnGoHome(GoHomeLocation::LevelFailedPopup, true); }},
               std::move(onRestartLevel));
    return popup;
}

void HexGameUIController::ShowContinuePopup(int levelNumber, Action onContinue, Action onLose) {
    const Action goOn(this, [this, onContinue] {
        onContinue();
        popupsController->TryHideCoinsBar(COINS_BAR_HIDE_TIME);
    });
    const Action onBought(this, [this, goOn] {
        goOn();
        popupsController->HideActivePopup();
        GameplayAnalytics::TrackCoinsSpend("Continue popup", CONTINUE_PRICE);
    });
    // An ad that was not watched to its end counts as closed.
    const engine::Callback<bool> onAdFinished(this, [goOn](bool wasWatched) {
        if (wasWatched) goOn();
    });
    popupsController->ShowPopup<Analytics::AdPopup>(PopupType::Continue)
        ->Init({.type = Analytics::AdPopup::AdPopupType::AdAndCoins,
                .onClose = std::move(onLose),
                .adLocation = AdLocation::KEYWORD_WATCH_AD_BUTTON,
                .action = "Refreshes",
                .label = std::to_string(levelNumber),
                .onAdFinished = onAdFinished,
                .price = CONTINUE_PRICE,
                .onBought = onBought});
    popupsController->TryShowCoinsBar(COINS_BAR_SHOW_TIME);
}

// --- refreshes ---------------------------------------------------------------------------------------------

void HexGameUIController::AddRefreshCount(int refreshCount, Action callback) {
    if (refreshCount <= 0) return callback();
    // They are the player's before anything is shown of them, should the game be closed now.
    Shared::RefreshCount::Add(refreshCount);
    popupsController->ShowPopup<Shared::UI::RefreshCountPopup>(PopupType::RefreshCount)
        ->InitRefreshCountIncrease(refreshCountPanel->RefreshCount(), refreshCount,
                                   {refreshCountPanel.Get(), &RefreshCountPanel::AddRefreshes, refreshCount},
                                   std::move(callback));
}

void HexGameUIController::ShowRefreshCountPopup(Action onRefresh, Action onNotEnoughRefreshes) {
    popupsController->ShowPopup<Shared::UI::RefreshCountPopup>(PopupType::RefreshCount)
        ->InitRefreshCountDecrease(refreshCountPanel->RefreshCount(),
                                   {refreshCountPanel.Get(), &RefreshCountPanel::RemoveRefresh},
                                   std::move(onRefresh), std::move(onNotEnoughRefreshes));
}

int HexGameUIController::GetUsedRefreshCount() const {
    return refreshCountPanel->UsedRefreshCount();
}

// --- boosters ----------------------------------------------------------------------------------------------

void HexGameUIController::AddBoosters(std::vector<BoosterCount> boostersCount, int extraBoosterCount) {
    constexpr std::array kinds{BoosterType::MagicWand, BoosterType::Hamster, BoosterType::Fish};
    for (int i = 0; i < extraBoosterCount; ++i) {
        BoosterCount added{engine::Random::Pick(kinds), 1};
        const auto known = std::ranges::find(boostersCount, added.boosterType, &BoosterCount::boosterType);
        if (known != boostersCount.end()) {
            added.count += known->count;
            boostersCount.erase(known);
        }
        boostersCount.push_back(added);
    }
    for (const auto& [boosterType, count] : boostersCount) AllBoostersData::AddBooster(boosterType, count);
    Run(AddBoosterSequence(std::move(boostersCount)));
}

Routine HexGameUIController::AddBoosterSequence(std::vector<BoosterCount> boostersCount) {
    for (const BoosterCount& added : boostersCount) {
        co_await engine::Until([this] { return !IsPopupShown(); });
        const Ref button = GetBoosterButton(added.boosterType);
        popupsController->ShowPopup<Shared::UI::BoosterCountPopup>(PopupType::BoosterCount)
            ->InitCountIncrease(button->Icon(), button->Count(), added.count,
                                {button.Get(), &BoosterButton::Add, added.count, true, true}, {});
    }
}

void HexGameUIController::OnBoosterBuyButtonClicked(BoosterButton* boosterButton) {
    if (IsPopupShown()) return;
    AudioController::PlayButtonClick();
    const Action onBought(this, [this, button = Ref(boosterButton)] {
        button->Add(1, true, true);
        popupsController->HideActivePopup();
    });
    popupsController->ShowPopup<BoosterPopup>(PopupType::GetBooster)
        ->Init({.boosterType = boosterButton->BoosterType(),
                .icon = boosterButton->Icon(),
                .onBought = onBought});
}

void HexGameUIController::OnBuyBoosterFromCollectPopup(CollectPopupBoosterButton* popupBoosterButton) {
    const BoosterType boosterType = popupBoosterButton->BoosterData().BoosterType();
    const Ref button = GetBoosterButton(boosterType);
    const Action backToGoals(this, [this] {
        popupsController->TryShowMinimizedPopup();
        popupsController->TryHideCoinsBar(COINS_BAR_HIDE_TIME);
    });
    const Action onBought(this, [button, backToGoals, popupButton = Ref(popupBoosterButton)] {
        button->Add(1, true, true);
        backToGoals();
        popupButton->UpdateCount();
    });
    popupsController->TryMinimizeActivePopup();
    popupsController->TryShowCoinsBar(COINS_BAR_SHOW_TIME);
    popupsController->ShowPopup<BoosterPopup>(PopupType::GetBooster)
        ->Init({.boosterType = boosterType,
                .icon = button->Icon(),
                .onBought = onBought,
                .onClose = backToGoals});
}

// --- what a win pays ---------------------------------------------------------------------------------------

bool HexGameUIController::CanShowLevelRewards() const {
    return collectionViewController->CanSetRewardMode();
}

void HexGameUIController::ClaimRewards(int levelNumber) {
    collectionViewController->ClaimRewards(levelNumber);
    hasClaimedRewards = true;
}

Shared::UI::ButtonBase* HexGameUIController::ShowLevelRewards(int levelNumber, bool isCoreGameTutorial,
                                                              bool offerRewardWithAd, Action closeCallback) {
    collectionViewController->SetRewardMode({.levelNumber = levelNumber,
                                             .isCoreGameTutorial = isCoreGameTutorial,
                                             .offerRewardWithAd = offerRewardWithAd,
                                             .onRewardSequenceCompleted = std::move(closeCallback)});
    collectionViewController->Show(0);
    if (collectionViewController->IsShown()) InvokeOnUIShown();
    return collectionViewController->GetCollectRewardButton();
}

LevelCompletedPopup& HexGameUIController::ShowLevelCompletedPopup(bool showHomeButton,
                                                                  bool showNextLevelButton,
                                                                  Action onLoadNextLevel,
                                                                  bool isCoreGameTutorial) {
    // After the last chest, the collection still knows those of an earlier level.
    std::vector<std::string> rewards;
    if (hasClaimedRewards) rewards = collectionViewController->GetAllClaimedRewards();
    auto& popup = *popupsController->ShowPopup<LevelCompletedPopup>(PopupType::LevelCompleted);
    popup.Init(
        showHomeButton, showNextLevelButton,
        {this,
         [this, isCoreGameTutorial] { OnGoHome(GoHomeLocation::LevelCompletedPopup, !isCoreGameTutorial); }},
        std::move(onLoadNextLevel), rewards);
    return popup;
}

}
