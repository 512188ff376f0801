#pragma once
#include <string>
#include <vector>

#include "tessary/collection/view/CollectionViewScrollViewBase.h"
#include "tessary/collection/view/sets/CollectionSetData.h"

namespace Tessary::Collection {

class CollectionSet;

/// The Sets tab: a row for each set.
class SetsScrollView : public CollectionViewScrollViewBase {
public:
    /// A prize was claimed: the whole view makes room for the house, where its egg lies.
    Event<> OnHide;
    /// The child wants this animal in the house.
    Event<const std::string&> OnSummonAnimal;

    void SetReferences(Asset<CollectionSetDataList> sets) { collectionSetDataList = std::move(sets); }

    bool IsInitialized() const override { return isInitialized; }
    void InitScrollView() override;
    /// With `resetScroll`, the rows appear one by one, and the last complete set comes into view.
    void Show(bool resetScroll) override;
    /// Brings this set into view, where it pulses.
    void Show(const std::string& setName, bool resetScroll);
    void Hide() override;

    /// The prize of some set waits.
    bool CanShowNotification() const;
    void UpdateAnimal(const AnimalData& animal);
    /// Rows outside the viewport are switched off.
    void UpdateSetsVisibility();

    void Fields(engine::FieldVisitor& field) override;

private:
    void Open(bool resetScroll);
    void ScrollToRow(CollectionSet& row, float time);

    Ref<CollectionSet> collectionSetPrefab;
    Asset<CollectionSetDataList> collectionSetDataList;
    bool isInitialized = false;
    std::vector<Ref<CollectionSet>> collectionSetList;
};

}
