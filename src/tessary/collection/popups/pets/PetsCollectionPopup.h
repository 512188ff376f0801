#pragma once
#include <vector>

#include "tessary/collection/AnimalData.h"
#include "tessary/collection/popups/pets/PetsCollectionTab.h"
#include "tessary/collection/SavedKeys.h"
#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class ScrollView;
class SkeletonGraphic;
}

namespace Tessary::Collection {

class PetsCollectionEntry;
class PetsCollectionInnerFrame;
class PetsCollectionInspector;

/// All animals in a list that tabs filter by species and by number of colours. The chosen one can be called
/// into the house. A dot marks those that are new, until they were called.
class PetsCollectionPopup : public Shared::UI::PopupBase {
public:
    static constexpr std::string_view TIMES_OPENED_KEY = "CollectionPopupTimesOpened";
    static constexpr std::string_view TIMES_SUMMONED_KEY = "CollectionPopupTimesSummoned";
    static constexpr std::string_view ANIMAL_NOTIFICATION_LIST_KEY = "AnimalNotificationList";

    static inline bool IsNewAnimalNotificationShown = false;
    static inline Event<bool> OnShowNewAnimalNotification;

    /// The child wants this animal in the house.
    Event<const std::string&> OnAnimalSummoned;
    Event<engine::SkeletonGraphic&, const AnimalData&> OnAnimalInspectorUpdate;

    /// Before the popup is first shown. Later calls only read which animals are new.
    void TryInitialize(const AnimalDataList& animals);
    void RefreshNewAnimalNotification();
    static void OnAnimalUnlocked(const std::string& animalKey);
    static bool IsAnimalNotificationShown(std::string_view animalKey);
    bool IsNotificationShown(std::string_view animalKey) const { return newAnimals.Contains(animalKey); }

    void Show(float time) override;
    void Hide(float time) override;
    void EnableAnimalInspectorOnShow(bool enable) { enableAnimalInspectorOnShow = enable; }

    bool HasNewPetCollectionEntries() const { return !GetAllNewPetCollectionEntries().empty(); }
    std::vector<Ref<PetsCollectionEntry>> GetAllNewPetCollectionEntries() const;
    Shared::UI::AnimatableButton& SummonButton() const;
    Shared::UI::AnimatableButton& AnimalDisplayButton() const;

    // For tutorials.
    void EnableInteractionOnEntries(bool enable);
    void EnableScrollRectInteraction(bool enable);
    void EnableTabs(bool enable);
    void ResetCurrentCachedFilters();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    static SavedKeys LoadNewAnimals();
    void SortEntries();

    void OnRarityTabActivated(PetsCollectionTabType type);
    void OnRarityTabDeactivated();
    void OnSpeciesTabActivated(PetsCollectionTabType type);
    void OnSpeciesTabDeactivated();
    void FilterEntries();
    void ScaleEntries();
    void ForgetHiddenSelection();
    void ShowFirstEntry();

    void OnKapSelected(PetsCollectionEntry& entry);
    void Deselect();
    void OnSummonClicked();

    std::vector<Ref<PetsCollectionTab>> rarityTabs;
    std::vector<Ref<PetsCollectionTab>> speciesTabs;
    Ref<PetsCollectionEntry> entryPrefab;
    Ref<PetsCollectionInspector> entryInspector;
    Ref<PetsCollectionInnerFrame> innerFrame;
    Ref<engine::ScrollView> scrollRect;

    bool enableAnimalInspectorOnShow = true;
    std::vector<Ref<PetsCollectionEntry>> entries;
    PetsCollectionTabType currentRarityFilter = PetsCollectionTabType::None;
    PetsCollectionTabType currentSpeciesFilter = PetsCollectionTabType::None;
    Ref<PetsCollectionEntry> currentSelectedEntry;
    bool isInitialized = false;
    bool wasShown = false;
    SavedKeys newAnimals{ANIMAL_NOTIFICATION_LIST_KEY};
};

}
