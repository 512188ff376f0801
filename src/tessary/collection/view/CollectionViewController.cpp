/*
 * Runs a screen of three tabs, collection, sets and collage, and decides which one opens. The mode
 * carries that decision: it is set before the screen or tab is shown, read by Show and again when
 * the panel calls back, and put back to default when the screen hides. Switching tabs goes through
 * one path, ShowTab, whatever started it. The reward chest belongs to the collection's view, so
 * calls about rewards are passed on to it.
 */
#include "tessary/collection/view/CollectionViewController.h"

#include "engine/ui/Image.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/collection/view/chest/CollectionViewRewardChest.h"
#include "tessary/collection/view/collage/CollageScrollView.h"
#include "tessary/collection/view/grid/CollectionScrollView.h"
#include "tessary/collection/view/sets/SetsScrollView.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

using Tessary::Shared::CoinsController;

namespace Tessary::Collection {

namespace {
const engine::Registered<CollectionViewController> registered{"CollectionViewController"};

Quillory::Saved<int> openedCount{std::string(CollectionViewController::SAVED_DATA_KEY_OPENED_COUNT)};
}

void CollectionViewController::Fields(engine::FieldVisitor& field) {
    UIControllerBase::Fields(field);
    field("collectionButton", collectionButton);
    field("setsButton", setsButton);
    field("collageViewButton", collageViewButton);
    field("collageCloseButton", collageCloseButton);
    field("setsNotificationRenderer", setsNotificationRenderer);
    field("collageNotificationRenderer", collageNotificationRenderer);
    field("panel", panel);
    field("collectionPanelSettings", collectionPanelSettings);
    field("setsPanelSettings", setsPanelSettings);
    field("coinsBar", coinsBar);
    field("collectionScrollView", collectionScrollView);
    field("setsScrollView", setsScrollView);
    field("collectionSetDataList", collectionSetDataList);
    field("collageScrollView", collageScrollView);
    field("forceCloseAfterUnhatchedEggCount", forceCloseAfterUnhatchedEggCount);
    field("unhatchedEggCount", unhatchedEggCount);
}

void CollectionViewController::Initialize() {
    // The flag is set in the same step as it is tested, so the body runs once.
    if (std::exchange(isInitialized, true)) return;
    TryInitialize();
    coinsBar->SetState();
    collectionScrollView->SetReferences(collectionSetDataList, coinsBar);
    setsScrollView->SetReferences(collectionSetDataList);
}

void CollectionViewController::OnEnable() {
    UIControllerBase::OnEnable();
    Listen(CoinsController::OnCoinsCountUpdated,
           [this](int count, bool animate) { coinsBar->SetCount(count, animate); });
    Listen(collectionButton->OnSelected, [this] { ShowCollection(true, PANEL_ANIMATION_TIME); });
    Listen(setsButton->OnSelected, [this] { ShowSets(true, PANEL_ANIMATION_TIME); });
    Listen(collageViewButton->OnSelected, [this] { ShowCollage(true, 0); });
    Listen(collageCloseButton->OnClick, &CollectionViewController::OnCollageClosed);
    Listen(collectionScrollView->OnSummonAnimal, &CollectionViewController::OnSummonAnimal);
    Listen(collectionScrollView->OnShowSet, &CollectionViewController::OnShowSet);
    Listen(setsScrollView->OnSummonAnimal, &CollectionViewController::OnSummonAnimal);
    Listen(setsScrollView->OnHide, [this] { Hide(0); });
}

// --- showing and hiding ------------------------------------------------------------------------------------

void CollectionViewController::Show(float showTime) {
    // Badges and coins are set for whichever tab follows. With 500 coins, 50 of them added by the
    // chest, the bar starts at 450.
    UIControllerBase::Show(showTime);
    TryShowNotifications();
    // The coins of a chest fly in when it opens.
    coinsBar->SetCount(
        CoinsController::Instance->CurrentCount() - collectionScrollView->RewardChest().AddedCoinsCount(),
        false);
    // These two modes return early, so they don't raise the opened count, nor do they track a tab.
    if (mode == CollectionViewMode::Collage) return ShowCollage(false, 0);
    if (mode == CollectionViewMode::Reward) return ShowCollection(false, 0);

    // Raised before a tab is shown, because ShowTab sends the count along.
    IncrementOpenedCount();
    // A notification on the sets draws an ordinary opening there as well.
    if (mode == CollectionViewMode::Sets || setsScrollView->CanShowNotification()) {
        ShowSets(true, 0);
    } else {
        ShowCollection(true, 0);
    }
}

void CollectionViewController::IncrementOpenedCount() {
    openedCount = openedCount + 1;
}

void CollectionViewController::Hide(float hideTime, Action callback) {
    UIControllerBase::Hide(hideTime, std::move(callback));
    // A mode doesn't outlive a Hide, so reward mode has to be set again before the next Show.
    ResetMode();
}

void CollectionViewController::ResetMode() {
    // Undoes both kinds of special opening: the set asked for by OnShowSet, and the locks that
    // SetRewardMode put on tabs, close button and scrolling.
    setName.clear();
    mode = CollectionViewMode::Default;
    collectionScrollView->DisableRewardMode();
    EnableTabs(true);
    EnableCloseButton(true);
    EnableScrollRectInteraction(true);
}

// --- tabs --------------------------------------------------------------------------------------------------

struct CollectionViewController::Tab {
    // The text that analytics receives for the tab.
    const char* name;
    Shared::UI::UIControllerTabButton& button;
    CollectionViewScrollViewBase& view;
    const CollectionViewPanelSettings& panelSettings;
};

std::vector<CollectionViewController::Tab> CollectionViewController::Tabs() const {
    // Put together anew on each call. The loops over tabs use it, so a tab added here is switched
    // and locked with the others. The collage shares the panel settings of the collection.
    return {{"Collection", *collectionButton, *collectionScrollView, collectionPanelSettings},
            {"Sets", *setsButton, *setsScrollView, setsPanelSettings},
            {"Collage", *collageViewButton, *collageScrollView, collectionPanelSettings}};
}

void CollectionViewController::ShowCollection(bool trackOpenedCount, float panelAnimationTime) {
    ShowTab(*collectionScrollView, trackOpenedCount, panelAnimationTime);
}
void CollectionViewController::ShowSets(bool trackOpenedCount, float panelAnimationTime) {
    ShowTab(*setsScrollView, trackOpenedCount, panelAnimationTime);
}
void CollectionViewController::ShowCollage(bool trackOpenedCount, float panelAnimationTime) {
    ShowTab(*collageScrollView, trackOpenedCount, panelAnimationTime);
}

void CollectionViewController::ShowTab(CollectionViewScrollViewBase& view, bool trackOpenedCount,
                                       float panelAnimationTime) {
    for (const Tab& tab : Tabs()) {
        // Views are told apart by address, so the argument must be one of those in Tabs; otherwise
        // they would all be hidden.
        const bool isTarget = &tab.view == &view;
        tab.button.Select(isTarget);
        if (!isTarget) {
            tab.view.Hide();
            continue;
        }
        if (trackOpenedCount) Analytics::GameplayAnalytics::TrackCollectionViewTab(tab.name, openedCount);
        // The others are hidden at once, but this one waits for the panel to call back. The
        // callback keeps a reference to the view, which therefore has to live until then.
        panel->Set(tab.panelSettings, panelAnimationTime, {this, [this, &view] { ShowContent(view); }});
    }
    // Runs on each tab change and so overrides an earlier EnableInteractionOnKaps.
    collectionScrollView->EnableInteractionOnKaps(mode != CollectionViewMode::Reward);
}

void CollectionViewController::ShowContent(CollectionViewScrollViewBase& view) {
    // The mode is looked at when the panel calls back, not when the tab was chosen. Sets mode
    // without a name shows the view as usual.
    if (mode != CollectionViewMode::Sets || setName.empty()) return view.Show(true);
    setsScrollView->Show(setName, true);
    // Comes after Show, as it clears the name; the next opening is then an ordinary one.
    ResetMode();
}

void CollectionViewController::OnCollageClosed() {
    Shared::AudioController::PlayButtonClick();
    // A visit to the collage may have changed what its badge depends on.
    TryShowNotifications();
    ShowCollection(true, PANEL_ANIMATION_TIME);
}

void CollectionViewController::OnShowSet(const CollectionSetData& set) {
    // Both have to be set before ShowSets, as ShowContent reads them to find the set.
    mode = CollectionViewMode::Sets;
    setName = set.setName;
    ShowSets(true, PANEL_ANIMATION_TIME);
}

void CollectionViewController::OnSummonAnimal(const std::string& fullKey) {
    // The grid's own text may go with it.
    const std::string animal = fullKey;
    // The screen closes and its mode is reset before OnAnimalSummoned runs, so the reset can't
    // undo what that call sets in motion.
    Hide(0);
    OnAnimalSummoned(animal);
}

// --- rewards -----------------------------------------------------------------------------------------------

bool CollectionViewController::CanSetRewardMode() const {
    return collectionScrollView->RewardChest().HasRewardsRemaining();
}

void CollectionViewController::ClaimRewards(std::optional<int> levelNumber) {
    collectionScrollView->RewardChest().ClaimRewards(levelNumber);
    // The kaps are set up again after the claim, so that they follow what it handed out.
    collectionScrollView->ReinitKaps();
}

void CollectionViewController::SetRewardMode(RewardMode rewardMode) {
    // To be called before Show, which then opens the collection without counting or tracking. The
    // locks below last until ResetMode.
    mode = CollectionViewMode::Reward;
    collectionScrollView->EnableRewardMode(std::move(rewardMode));
    EnableTabs(false);
    EnableCloseButton(false);
    EnableScrollRectInteraction(false);
}

const std::vector<std::string>& CollectionViewController::GetAllClaimedRewards() const {
    return collectionScrollView->RewardChest().GetAllClaimedRewards();
}

Shared::UI::ButtonBase* CollectionViewController::GetCollectRewardButton() const {
    return &collectionScrollView->RewardChest().CollectButton();
}

// --- animals and badges ------------------------------------------------------------------------------------

void CollectionViewController::UpdateAnimal(const std::string& fullKey) {
    // A key for which no animal is found changes nothing.
    if (const Asset<AnimalData> animal = AnimalManager::Instance->GetAnimal(fullKey)) UpdateAnimal(*animal);
}

void CollectionViewController::UpdateAnimal(const AnimalData& animal) {
    collectionScrollView->UpdateAnimal(animal);
    setsScrollView->UpdateAnimal(animal);
    // Comes after both views, because the badge of the sets asks the sets' view.
    TryShowNotifications();
    // With unhatchedEggCount at 3, an update that finds three unhatched animals closes the screen.
    if (forceCloseAfterUnhatchedEggCount && IsShown() &&
        UnhatchedAnimalsData::GetUnhatchedAnimalsCount() >= unhatchedEggCount)
        Hide(0);
}

void CollectionViewController::TryShowNotifications() {
    setsNotificationRenderer->SetEnabled(setsScrollView->CanShowNotification());
    collageNotificationRenderer->SetEnabled(Shared::CollageUnlockAnimalData::HasAnyCollageUnlocks());
    // Reads the two badges just set; either is enough.
    OnUpdateNotifications(setsNotificationRenderer->IsEnabled() || collageNotificationRenderer->IsEnabled());
}

bool CollectionViewController::CanShowNotification() const {
    // The same condition as in TryShowNotifications, but without touching the badges; the two have
    // to change together.
    return setsScrollView->CanShowNotification() || Shared::CollageUnlockAnimalData::HasAnyCollageUnlocks();
}

// --- for tutorials -----------------------------------------------------------------------------------------

void CollectionViewController::EnableAnimalPreviewOnShow(bool enable) {
    collectionScrollView->EnableAnimalPreviewOnShow(enable);
}

void CollectionViewController::EnableTabs(bool enable) {
    for (const Tab& tab : Tabs()) tab.button.SetInteractable(enable);
}

void CollectionViewController::EnableInteractionOnKaps(bool enable) {
    // Holds until the next tab change, when ShowTab sets it by mode.
    collectionScrollView->EnableInteractionOnKaps(enable);
}

void CollectionViewController::EnableScrollRectInteraction(bool enable) {
    // Reaches the hidden views as well as the one on screen.
    for (const Tab& tab : Tabs()) tab.view.EnableScrollRectInteraction(enable);
}

Shared::UI::AnimatableButton& CollectionViewController::SummonButton() const {
    return collectionScrollView->SummonButton();
}

float CollectionViewController::PreviewKapAppearTime() {
    return CollectionScrollView::PREVIEW_KAP_APPEAR_TIME;
}

}
