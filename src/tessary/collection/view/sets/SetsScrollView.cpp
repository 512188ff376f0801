#include "tessary/collection/view/sets/SetsScrollView.h"

#include <algorithm>

#include "tessary/collection/view/sets/CollectionSet.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<SetsScrollView> registered{"SetsScrollView"};
}

void SetsScrollView::Fields(engine::FieldVisitor& field) {
    CollectionViewScrollViewBase::Fields(field);
    field("collectionSetPrefab", collectionSetPrefab);
}

void SetsScrollView::InitScrollView() {
    if (std::exchange(isInitialized, true)) return;
    for (const CollectionSetData& set : collectionSetDataList->SetDataList()) {
        CollectionSet& row = engine::Instantiate(*collectionSetPrefab, &ItemParent());
        collectionSetList.push_back(row);
        row.Init(static_cast<int>(collectionSetList.size()), set, {this, [this] { OnHide(); }},
                 {this, [this](const std::string& animalKey) { OnSummonAnimal(animalKey); }});
    }
}

void SetsScrollView::Open(bool resetScroll) {
    CollectionViewScrollViewBase::Show(resetScroll);
    SetScrollValueChangeEvent({this, &SetsScrollView::UpdateSetsVisibility});
}

void SetsScrollView::Show(bool resetScroll) {
    Open(resetScroll);
    if (!resetScroll) return;

    CollectionSet* target = nullptr;
    float scrollTime = 0;
    float delay = 0;
    for (const auto& row : collectionSetList) {
        row->EnablePulsateAnimation(false);
        row->Appear(ITEM_APPEAR_TIME_LONG, delay);
        if (row->IsUnlocked()) {
            target = row.Get();
            scrollTime = delay + ITEM_APPEAR_TIME_LONG;
        }
        delay += ITEM_APPEAR_DELAY_LONG;
    }
    if (target) ScrollToRow(*target, scrollTime);
}

void SetsScrollView::Show(const std::string& setName, bool resetScroll) {
    Open(resetScroll);
    const float appearTime = resetScroll ? ITEM_APPEAR_TIME_LONG : ITEM_APPEAR_TIME;
    const float appearDelay = resetScroll ? ITEM_APPEAR_DELAY_LONG : ITEM_APPEAR_DELAY;

    CollectionSet* target = nullptr;
    float scrollTime = 0;
    float delay = 0;
    for (const auto& row : collectionSetList) {
        const bool isTarget = row->SetName() == setName;
        if (isTarget) target = row.Get();
        scrollTime += isTarget ? appearTime : appearDelay;
        row->EnablePulsateAnimation(isTarget);
        row->Appear(resetScroll ? ITEM_APPEAR_TIME_LONG : 0, resetScroll ? delay : 0);
        delay += ITEM_APPEAR_DELAY_LONG;
    }
    if (target) ScrollToRow(*target, scrollTime);
}

void SetsScrollView::ScrollToRow(CollectionSet& row, float time) {
    Run(ScrollTo(time, {.target = row.Object(), .contentParent = ItemParent(), .alignedToTop = true}));
}

void SetsScrollView::Hide() {
    CollectionViewScrollViewBase::Hide();
    ClearScrollValueChangeEvent();
}

bool SetsScrollView::CanShowNotification() const {
    if (isInitialized)
        return std::any_of(collectionSetList.begin(), collectionSetList.end(),
                           [](const auto& row) { return row->CanSetBeClaimed(); });
    const std::vector<CollectionSetData>& sets = collectionSetDataList->SetDataList();
    return std::any_of(sets.begin(), sets.end(),
                       [](const CollectionSetData& set) { return CollectionSet::CanSetBeClaimed(set); });
}

void SetsScrollView::UpdateAnimal(const AnimalData& animal) {
    for (const auto& row : collectionSetList)
        if (row->TryUpdateAnimal(animal, IsShown())) return;
}

void SetsScrollView::UpdateSetsVisibility() {
    for (const auto& row : collectionSetList) row->SetVisibility(row->IsVisibleInside(*GetViewport()));
}

}
