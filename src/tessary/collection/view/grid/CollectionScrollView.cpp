#include "tessary/collection/view/grid/CollectionScrollView.h"

#include <algorithm>

#include "engine/ui/widgets/ScrollView.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/collection/view/chest/CollectionViewRewardChest.h"
#include "tessary/collection/view/kaps/PreviewKap.h"
#include "tessary/collection/view/sets/CollectionSet.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"
#include "tessary/shared/ui/texts/UIAnimatedText.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<CollectionScrollView> registered{"CollectionScrollView"};
}

void CollectionScrollView::Fields(engine::FieldVisitor& field) {
    CollectionViewScrollViewBase::Fields(field);
    field("collectedText", collectedText);
    field("collectedTextEffect", collectedTextEffect);
    field("collectedTextGradient", collectedTextGradient);
    field("collectedTextEffectGradientType", collectedTextEffectGradientType);
    field("collectionKapPrefab", collectionKapPrefab);
    field("columnCount", columnCount);
    field("previewKap", previewKap);
    field("rewardChest", rewardChest);
    field("scrollTimeMinMax", scrollTimeMinMax);
    field("itemAppearTimeMinMax", itemAppearTimeMinMax);
}

void CollectionScrollView::SetReferences(Asset<CollectionSetDataList> sets,
                                         Ref<Shared::CoinsBar> newCoinsBar) {
    collectionSetDataList = std::move(sets);
    coinsBar = newCoinsBar;
}

// --- the kaps ----------------------------------------------------------------------------------------------

void CollectionScrollView::InitScrollView() {
    const bool mustRefresh = std::exchange(mustReinitKaps, false);
    if (isInitialized) {
        if (mustRefresh)
            for (const auto& kap : collectionKaps) kap->UpdateProgress();
        return;
    }
    for (const auto& animal : RewardManager::Instance->GetRewardAnimals())
        AddKap(collectionKaps.size(), animal, true, {this, &CollectionScrollView::OnKapSelected});
    AddPrizes();
    AddIAPAnimals();
    defaultKapsOrder = collectionKaps;
    rewardChest->SetReferences(*this, coinsBar);
    isInitialized = true;
}

/// One that is not in the plan of the chests has neither a lid nor a count.
void CollectionScrollView::AddKap(std::size_t place, const Asset<AnimalData>& animal, bool isInPlan,
                                  engine::Callback<CollectionKap&> onSelected) {
    CollectionKap& kap = engine::Instantiate(*collectionKapPrefab, &ItemParent());
    kap.Object().SetSiblingIndex(static_cast<int>(place));
    kap.SetDoNotShowLockedFrame(!isInPlan);
    kap.SetDoNotShowProgressText(!isInPlan);
    kap.Init(animal, std::move(onSelected));
    kap.ShowNewEntryNotification(false);
    collectionKaps.insert(collectionKaps.begin() + static_cast<std::ptrdiff_t>(place), kap);
}

void CollectionScrollView::AddPrizes() {
    for (const CollectionSetData& set : collectionSetDataList->SetDataList()) {
        const Asset<AnimalData> last = CollectionSet::GetLastAnimalData(set);
        const auto found =
            std::ranges::find(collectionKaps, last, [](const auto& kap) { return kap->Animal(); });
        if (!last || found == collectionKaps.end()) continue;
        AddKap(static_cast<std::size_t>(found - collectionKaps.begin()) + 1, set.rewardAnimal, false,
               {this, [this, &set](CollectionKap& kap) { OnSetKapSelected(set, kap); }});
    }
}

void CollectionScrollView::AddIAPAnimals() {
    const AnimalDataList unlocked = AnimalManager::Instance->GetAllUnlockedAnimals();
    for (const auto& animal : AnimalManager::Instance->GetIAPAnimalsData()) {
        const auto number = static_cast<std::size_t>(std::ranges::find(unlocked, animal) - unlocked.begin());
        AddKap(PlaceAfterUnlocked(number), animal, false, {this, &CollectionScrollView::OnKapSelected});
    }
}

std::size_t CollectionScrollView::PlaceAfterUnlocked(std::size_t count) const {
    std::size_t place = 0;
    for (; count > 0 && place < collectionKaps.size(); ++place)
        if (collectionKaps[place]->IsUnlocked()) --count;
    return place;
}

Ref<CollectionKap> CollectionScrollView::GetKap(std::string_view fullKey) const {
    for (const auto& kap : collectionKaps)
        if (kap->Animal()->FullKey() == fullKey) return kap;
    return nullptr;
}

void CollectionScrollView::EnableInteractionOnKaps(bool enable) {
    for (const auto& kap : collectionKaps) kap->Button().EnableInteraction(enable);
}

Shared::UI::AnimatableButton& CollectionScrollView::SummonButton() const {
    return previewKap->Button();
}

void CollectionScrollView::UpdateAnimal(const AnimalData& animal) {
    const Ref<CollectionKap> kap = GetKap(animal.FullKey());
    if (!kap) return;
    kap->UpdateProgress();
    UpdateCollectedText();
    if (!IsShown() || rewardMode) return;

    OnKapSelected(*kap);
    if (kap->IsUnlocked()) {
        previewKap->PlayUnlockParticles();
        previewKap->PlayNewKapEffect();
    } else {
        previewKap->PlayUpdateParticles();
    }
}

// --- their order -------------------------------------------------------------------------------------------

void CollectionScrollView::SetKapsOrderByRewards(const std::vector<std::string>& fullKeys) {
    std::ranges::stable_partition(collectionKaps, [&](const auto& kap) {
        return std::ranges::find(fullKeys, kap->Animal()->FullKey()) != fullKeys.end();
    });
    ArrangeKaps();
}

void CollectionScrollView::SetDefaultKapsOrder() {
    if (collectionKaps == defaultKapsOrder) return;
    collectionKaps = defaultKapsOrder;
    ArrangeKaps();
}

void CollectionScrollView::ArrangeKaps() {
    for (const auto& kap : collectionKaps) kap->Object().SetLastSibling();
}

// --- showing and hiding ------------------------------------------------------------------------------------

void CollectionScrollView::Show(bool resetScroll) {
    CollectionViewScrollViewBase::Show(resetScroll);
    if (rewardMode) {
        SetKapsOrderByRewards(rewardChest->GetCurrentAndNextRewards());
    } else {
        SetDefaultKapsOrder();
    }
    const float appearTime = resetScroll ? PREVIEW_KAP_APPEAR_TIME : 0;
    collectedText->Appear(appearTime, 0);
    UpdateCollectedText();
    if (resetScroll) LetKapsAppear();
    SetScrollValueChangeEvent({this, &CollectionScrollView::UpdateKapsVisibility});

    previewKap->Object().SetActive(!rewardMode);
    rewardChest->SetActive(rewardMode.has_value());
    if (rewardMode) {
        Deselect();
        rewardChest->Init(*rewardMode);
    } else {
        ShowPreview(appearTime);
    }
}

void CollectionScrollView::LetKapsAppear() {
    float appearTime = ITEM_APPEAR_TIME;
    float appearDelay = ITEM_APPEAR_DELAY;
    if (const Ref<CollectionKap> last = rewardMode ? nullptr : LastUnlockedKap()) {
        const auto place = static_cast<float>(last->Object().SiblingIndex());
        const float share = std::min((place + 1) / static_cast<float>(collectionKaps.size()), 1.0f);
        const float scrollTime = engine::Mix(scrollTimeMinMax.x, scrollTimeMinMax.y, share);
        appearTime = engine::Mix(itemAppearTimeMinMax.x, itemAppearTimeMinMax.y, share);
        appearDelay = (scrollTime - appearTime) / std::max(place, 1.0f);
        Deselect();
        selectedKap = last;
        Run(ScrollTo(scrollTime,
                     {.target = last->Object(), .contentParent = ItemParent(), .alignedToTop = true}));
    }
    float delay = 0;
    for (const auto& kap : collectionKaps) {
        kap->Appear(appearTime, delay);
        delay += appearDelay;
    }
}

Ref<CollectionKap> CollectionScrollView::LastUnlockedKap() const {
    const std::vector<std::string> unlocked = AnimalManager::Instance->GetAllUnlockedAnimalKeys();
    return unlocked.empty() ? nullptr : GetKap(unlocked.back());
}

void CollectionScrollView::Deselect() {
    if (selectedKap) selectedKap->Select(false);
    selectedKap = nullptr;
}

void CollectionScrollView::ShowPreview(float appearTime) {
    if (enableAnimalPreviewOnShow && !collectionKaps.empty()) {
        OnKapSelected(selectedKap ? *selectedKap : *collectionKaps.front());
        previewKap->Appear(appearTime, 0);
    } else {
        Deselect();
        previewKap->Hide(0);
    }
}

void CollectionScrollView::Hide() {
    CollectionViewScrollViewBase::Hide();
    collectedText->Disappear(0);
    previewKap->Object().SetActive(false);
    rewardChest->SetActive(false);
    ClearScrollValueChangeEvent();
}

void CollectionScrollView::UpdateCollectedText() {
    int unlocked = 0;
    int all = 0;
    for (const auto& kap : collectionKaps) {
        if (kap->IsUnlocked()) ++unlocked;
        if (kap->IsUnlocked() || !kap->Animal()->IsIAP) ++all;
    }
    collectedTextEffect->SetText(
        "收集 ", std::to_string(unlocked), "/" + std::to_string(all),
        {.gradient = collectedTextGradient, .type = collectedTextEffectGradientType});
}

void CollectionScrollView::UpdateKapsVisibility() {
    bool isRowVisible = true;
    for (std::size_t i = 0; i < collectionKaps.size(); ++i) {
        if (i % static_cast<std::size_t>(columnCount) == 0)
            isRowVisible = IsVisibleInViewport(collectionKaps[i]->Object());
        collectionKaps[i]->SetVisibility(isRowVisible);
    }
}

// --- taps --------------------------------------------------------------------------------------------------

void CollectionScrollView::OnKapSelected(CollectionKap& kap) {
    if (selectedKap != &kap) Deselect();
    selectedKap = kap;
    kap.Select(true);

    const Asset<AnimalData>& animal = kap.Animal();
    previewKap->Init(animal, {this, &CollectionScrollView::OnPreviewKapSelected});
    previewKap->ShowNewEntryNotification(kap.IsNewEntryNotificationShown());
    const bool canCome = kap.IsUnlocked() && !UnhatchedAnimalsData::IsAnimalUnhatched(*animal);
    if (canCome) previewKap->PlayHappyAnimation();
    previewKap->EnableGreenButton(canCome);
    previewKap->Button().SetInteractable(canCome);
    if (!std::exchange(enableAnimalPreviewOnShow, true)) previewKap->Appear(PREVIEW_KAP_APPEAR_TIME, 0);
}

void CollectionScrollView::OnSetKapSelected(const CollectionSetData& set, CollectionKap& kap) {
    if (kap.IsUnlocked() && !UnhatchedAnimalsData::IsAnimalUnclaimed(*kap.Animal())) {
        OnKapSelected(kap);
    } else {
        OnShowSet(set);
    }
}

void CollectionScrollView::OnPreviewKapSelected(CollectionKap& kap) {
    if (!kap.IsUnlocked()) return;
    kap.ShowNewEntryNotification(false);
    OnSummonAnimal(kap.Animal()->FullKey());
}

// --- rewards -----------------------------------------------------------------------------------------------

void CollectionScrollView::EnableRewardMode(RewardMode mode) {
    rewardMode = std::move(mode);
    rewardChest->HoldRewardsBack();
    EnableScrollCancel(false);
}

void CollectionScrollView::DisableRewardMode() {
    rewardMode.reset();
    EnableScrollCancel(true);
}

void CollectionScrollView::ScrollToRewards(const std::vector<std::string>& fullKeys, float scrollTime,
                                           Action callback) {
    const auto first = std::ranges::find_if(collectionKaps, [&](const auto& kap) {
        return std::ranges::find(fullKeys, kap->Animal()->FullKey()) != fullKeys.end();
    });
    if (first == collectionKaps.end()) return callback();
    Run(ScrollTo(scrollTime,
                 {.target = (*first)->Object(), .contentParent = ItemParent(), .alignedToTop = true},
                 std::move(callback)));
}

void CollectionScrollView::OnAddKapPiece(const std::string& fullKey) {
    const Ref<CollectionKap> kap = GetKap(fullKey);
    if (!kap) return;
    const bool wasUnlocked = kap->IsUnlocked();
    kap->Animal()->ShowHeldBackPieces(1);
    kap->UpdateProgress();
    kap->PlayUpdateParticles();
    const bool isComplete = !wasUnlocked && kap->IsUnlocked();
    kap->Bounce(isComplete ? 1.5f : 1.2f);
    if (!isComplete) return;

    kap->PlayUnlockParticles();
    kap->PlayNewKapEffect();
    UpdateCollectedText();
}

}
