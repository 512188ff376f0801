#include "tessary/hexgame/popups/LevelCompletedPopup.h"

#include <algorithm>

#include "engine/ui/layout/Layout.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/hexgame/popups/LevelCompletedPopupItem.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Tessary::Shared::AudioController;
using Tessary::Shared::UI::ButtonBase;

namespace Tessary::HexGame {

namespace {

const engine::Registered<LevelCompletedPopup> registered{"LevelCompletedPopup"};

constexpr float DELAY_BEFORE_ITEMS = 0.5f;
/// More than these stand closer.
constexpr int ITEMS_IN_FULL_SIZE = 4;

struct WonPieces {
    Asset<Collection::AnimalData> animal;
    int count = 0;
};

/// Complete animals first, then those with few pieces.
std::vector<WonPieces> CountPieces(const std::vector<std::string>& rewards) {
    std::vector<WonPieces> won;
    for (const std::string& key : rewards) {
        const Asset<Collection::AnimalData> animal = Collection::AnimalManager::Instance->GetAnimal(key);
        if (!animal) continue;
        const auto known = std::ranges::find(won, animal, &WonPieces::animal);
        if (known == won.end()) {
            won.push_back({animal, 1});
        } else {
            ++known->count;
        }
    }
    std::ranges::stable_sort(
        won, {}, [](const WonPieces& pieces) { return std::pair(!pieces.animal->IsUnlocked, pieces.count); });
    return won;
}

}

void LevelCompletedPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("homeButtonRed", homeButtonRed);
    field("homeButtonGreen", homeButtonGreen);
    field("nextLevelButton", nextLevelButton);
    field("noRewardsParent", noRewardsParent);
    field("rewardsParent", rewardsParent);
    field("popupItemPrefab", popupItemPrefab);
    field("popupItemsParent", popupItemsParent);
    field("scaleReductionPerItem", scaleReductionPerItem);
}

void LevelCompletedPopup::OnEnable() {
    PopupBase::OnEnable();
    Listen(homeButtonRed->OnClick, &LevelCompletedPopup::OnHomeButtonClick);
    Listen(homeButtonGreen->OnClick, &LevelCompletedPopup::OnHomeButtonClick);
    Listen(nextLevelButton->OnClick, &LevelCompletedPopup::OnNextLevelButtonClick);
}

// --- buttons -----------------------------------------------------------------------------------------------

ButtonBase& LevelCompletedPopup::HomeButton() const {
    return homeButtonGreen->Object().IsActive() ? *homeButtonGreen : *homeButtonRed;
}

void LevelCompletedPopup::OnHomeButtonClick() {
    OnTrackHomeButtonClick(HomeButton().ClickWasAuto());
    AudioController::PlayButtonClick();
    onGoHome();
}

void LevelCompletedPopup::OnNextLevelButtonClick() {
    OnTrackNextButtonClick(nextLevelButton->ClickWasAuto());
    AudioController::PlayButtonClick();
    onLoadNextLevel();
}

// --- what was won ------------------------------------------------------------------------------------------

void LevelCompletedPopup::Init(bool showHome, bool showNextLevel, Action newOnGoHome,
                               Action newOnLoadNextLevel, const std::vector<std::string>& allRewards) {
    onGoHome = std::move(newOnGoHome);
    onLoadNextLevel = std::move(newOnLoadNextLevel);
    homeButtonRed->Object().SetActive(showHome && showNextLevel);
    homeButtonGreen->Object().SetActive(showHome && !showNextLevel);
    nextLevelButton->Object().SetActive(showNextLevel);

    EnableRewards(!allRewards.empty());
    if (isRewardsShown) InitRewards(allRewards);
}

void LevelCompletedPopup::EnableRewards(bool enable) {
    isRewardsShown = enable;
    rewardsParent->SetActive(enable);
    noRewardsParent->SetActive(!enable);
}

void LevelCompletedPopup::InitRewards(const std::vector<std::string>& rewards) {
    const std::vector<WonPieces> won = CountPieces(rewards);
    rewardItems = GetPopupItems(won.size());
    for (std::size_t i = 0; i < won.size(); ++i) rewardItems[i]->Init(*won[i].animal, won[i].count);

    const int count = static_cast<int>(won.size());
    popupItemsParent->SetLocalScale(count > ITEMS_IN_FULL_SIZE ? 1 - scaleReductionPerItem * count : 1);
    engine::Layout::Rebuild(*popupItemsParent);
    Stop(itemsAnimation);
    itemsAnimation = Run(AnimateItems(rewardItems));
}

std::vector<Ref<LevelCompletedPopupItem>> LevelCompletedPopup::GetPopupItems(std::size_t count) {
    while (popupItems.size() < count)
        popupItems.push_back(engine::Instantiate(*popupItemPrefab, popupItemsParent.Get()));
    for (std::size_t i = 0; i < popupItems.size(); ++i) popupItems[i]->Object().SetActive(i < count);
    return {popupItems.begin(), popupItems.begin() + static_cast<std::ptrdiff_t>(count)};
}

Routine LevelCompletedPopup::AnimateItems(std::vector<Ref<LevelCompletedPopupItem>> items) {
    co_await Seconds(DELAY_BEFORE_ITEMS);
    for (const auto& item : items) co_await item->Animate();
}

float LevelCompletedPopup::GetAnimationTime() const {
    float time = 0;
    if (isRewardsShown)
        for (const auto& item : rewardItems) time += item->GetAnimationTime();
    return time;
}

}
