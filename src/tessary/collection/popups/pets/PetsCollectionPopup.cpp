#include "tessary/collection/popups/pets/PetsCollectionPopup.h"

#include <algorithm>

#include "engine/ui/widgets/Scrollbar.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/collection/popups/pets/PetsCollectionEntry.h"
#include "tessary/collection/popups/pets/PetsCollectionInnerFrame.h"
#include "tessary/collection/popups/pets/PetsCollectionInspector.h"
#include "tessary/shared/audio/AudioController.h"

using Quillory::Saved;
using Tessary::Shared::AudioController;

namespace Tessary::Collection {

namespace {

const engine::Registered<PetsCollectionPopup> registered{"PetsCollectionPopup"};

Saved<int> timesOpened{std::string(PetsCollectionPopup::TIMES_OPENED_KEY)};
Saved<int> timesSummoned{std::string(PetsCollectionPopup::TIMES_SUMMONED_KEY)};

bool Passes(PetsCollectionEntry& entry, PetsCollectionTabType filter) {
    using enum PetsCollectionTabType;
    const AnimalSpeciesType species = entry.Animal()->Species;
    switch (filter) {
        case None:
            return true;
        case Common:
            return entry.Rarity() == 1;
        case Rare:
            return entry.Rarity() == 2;
        case Mythic:
            return entry.Rarity() == 7;
        case Hopsels:
            return species == AnimalSpeciesType::Hopsels;
        case Pompkins:
            return species == AnimalSpeciesType::Pompkins;
        case Tinklets:
            return species == AnimalSpeciesType::Tinklets;
        case Berrinos:
            return species == AnimalSpeciesType::Berrinos;
    }
    return true;
}

bool IsShown(const Ref<PetsCollectionEntry>& entry) {
    return entry->Object().IsActive();
}

void Deactivate(const std::vector<Ref<PetsCollectionTab>>& tabs) {
    for (const auto& tab : tabs) tab->SetActive(false);
}

}

void PetsCollectionPopup::Fields(engine::FieldVisitor& field) {
    PopupBase::Fields(field);
    field("rarityTabs", rarityTabs);
    field("speciesTabs", speciesTabs);
    field("entryPrefab", entryPrefab);
    field("entryInspector", entryInspector);
    field("innerFrame", innerFrame);
    field("scrollRect", scrollRect);
}

void PetsCollectionPopup::OnEnable() {
    PopupBase::OnEnable();
    Listen(SummonButton().OnClick, &PetsCollectionPopup::OnSummonClicked);
    Listen(AnimalDisplayButton().OnClick, &PetsCollectionPopup::OnSummonClicked);
    Listen(entryInspector->OnUnlockedAnimalDisplayed,
           [this](engine::SkeletonGraphic& skeleton, const AnimalData& animal) {
               OnAnimalInspectorUpdate(skeleton, animal);
           });
    for (const auto& tab : rarityTabs) {
        Listen(tab->OnTabActivated, &PetsCollectionPopup::OnRarityTabActivated);
        Listen(tab->OnTabDeactivated, &PetsCollectionPopup::OnRarityTabDeactivated);
    }
    for (const auto& tab : speciesTabs) {
        Listen(tab->OnTabActivated, &PetsCollectionPopup::OnSpeciesTabActivated);
        Listen(tab->OnTabDeactivated, &PetsCollectionPopup::OnSpeciesTabDeactivated);
    }
    for (const auto& entry : entries) Listen(entry->OnKapSelected, &PetsCollectionPopup::OnKapSelected);
}

// --- new animals -------------------------------------------------------------------------------------------

SavedKeys PetsCollectionPopup::LoadNewAnimals() {
    SavedKeys saved(ANIMAL_NOTIFICATION_LIST_KEY);
    saved.Load();
    saved.Remove("");
    return saved;
}

void PetsCollectionPopup::RefreshNewAnimalNotification() {
    newAnimals = LoadNewAnimals();
    IsNewAnimalNotificationShown = !newAnimals.All().empty();
    OnShowNewAnimalNotification(IsNewAnimalNotificationShown);
}

void PetsCollectionPopup::OnAnimalUnlocked(const std::string& animalKey) {
    SavedKeys saved = LoadNewAnimals();
    if (saved.Add(animalKey)) saved.Save();
}

bool PetsCollectionPopup::IsAnimalNotificationShown(std::string_view animalKey) {
    return LoadNewAnimals().Contains(animalKey);
}

std::vector<Ref<PetsCollectionEntry>> PetsCollectionPopup::GetAllNewPetCollectionEntries() const {
    std::vector<Ref<PetsCollectionEntry>> found;
    std::copy_if(entries.begin(), entries.end(), std::back_inserter(found),
                 [](const auto& entry) { return entry->IsNewEntryNotificationShown(); });
    return found;
}

// --- the list ----------------------------------------------------------------------------------------------

void PetsCollectionPopup::TryInitialize(const AnimalDataList& animals) {
    RefreshNewAnimalNotification();
    if (std::exchange(isInitialized, true)) return;
    for (const Asset<AnimalData>& animal : animals) {
        PetsCollectionEntry& entry = engine::Instantiate(*entryPrefab, &innerFrame->EntriesParent());
        entry.Initialize(animal->FullKey());
        entry.ShowNewEntryNotification(IsNotificationShown(entry.AnimalKey()));
        entries.push_back(entry);
    }
    SortEntries();
}

/// First what the player has, then what he has begun; in both, those with the most colours come first. The
/// rest begins with those of one colour.
void PetsCollectionPopup::SortEntries() {
    const auto rank = [](const Ref<PetsCollectionEntry>& entry) {
        const int rarity = entry->Rarity();
        if (entry->IsUnlocked()) return std::pair(0, -rarity);
        return entry->IsInProgress() ? std::pair(1, -rarity) : std::pair(2, rarity);
    };
    std::stable_sort(entries.begin(), entries.end(),
                     [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    for (const auto& entry : entries) entry->Object().SetLastSibling();
}

void PetsCollectionPopup::OnRarityTabActivated(PetsCollectionTabType type) {
    Deactivate(rarityTabs);
    currentRarityFilter = type;
    FilterEntries();
    ScaleEntries();
    ForgetHiddenSelection();
    ShowFirstEntry();
    AudioController::PlayButtonClick();
}

void PetsCollectionPopup::OnRarityTabDeactivated() {
    currentRarityFilter = PetsCollectionTabType::None;
    FilterEntries();
    ScaleEntries();
    ShowFirstEntry();
    AudioController::PlayButtonClick();
}

void PetsCollectionPopup::OnSpeciesTabActivated(PetsCollectionTabType type) {
    Deactivate(speciesTabs);
    currentSpeciesFilter = type;
    FilterEntries();
    ShowFirstEntry();
    ScaleEntries();
    ForgetHiddenSelection();
    AudioController::PlayButtonClick();
}

void PetsCollectionPopup::OnSpeciesTabDeactivated() {
    currentSpeciesFilter = PetsCollectionTabType::None;
    FilterEntries();
    ShowFirstEntry();
    ScaleEntries();
    AudioController::PlayButtonClick();
}

void PetsCollectionPopup::FilterEntries() {
    for (const auto& entry : entries)
        entry->Object().SetActive(Passes(*entry, currentRarityFilter) &&
                                  Passes(*entry, currentSpeciesFilter));
    innerFrame->ResetScroll();
}

void PetsCollectionPopup::ScaleEntries() {
    for (const auto& entry : entries)
        if (Collection::IsShown(entry)) entry->ScaleFromZeroToDefault();
}

void PetsCollectionPopup::ForgetHiddenSelection() {
    if (!currentSelectedEntry || Collection::IsShown(currentSelectedEntry)) return;
    entryInspector->TryHide();
    if (innerFrame->HasInspectorLayout()) innerFrame->SetInspectorLayout(false);
    Deselect();
}

void PetsCollectionPopup::ShowFirstEntry() {
    const auto first = std::find_if(entries.begin(), entries.end(), Collection::IsShown);
    if (first != entries.end()) OnKapSelected(**first);
}

// --- the chosen animal -------------------------------------------------------------------------------------

void PetsCollectionPopup::OnKapSelected(PetsCollectionEntry& entry) {
    if (currentSelectedEntry.Get() != &entry) Deselect();
    currentSelectedEntry = entry;
    entryInspector->Show(*entry.Animal());
    entryInspector->ShowNewEntryNotification(IsNotificationShown(entry.AnimalKey()));
    if (!innerFrame->HasInspectorLayout()) {
        innerFrame->SetInspectorLayout(true);
        ScaleEntries();
    }
    entry.Select(true);
    AudioController::PlayButtonClick();
}

void PetsCollectionPopup::Deselect() {
    if (currentSelectedEntry) currentSelectedEntry->Select(false);
    currentSelectedEntry = nullptr;
}

void PetsCollectionPopup::OnSummonClicked() {
    AudioController::PlayButtonClick();
    if (!currentSelectedEntry) return;
    const std::string key = currentSelectedEntry->AnimalKey();
    OnAnimalSummoned(key);
    if (newAnimals.Remove(key)) newAnimals.Save();
    currentSelectedEntry->ShowNewEntryNotification(false);
    RefreshNewAnimalNotification();
    timesSummoned = timesSummoned + 1;
    Close();
}

Shared::UI::AnimatableButton& PetsCollectionPopup::SummonButton() const {
    return entryInspector->SummonButton();
}

Shared::UI::AnimatableButton& PetsCollectionPopup::AnimalDisplayButton() const {
    return entryInspector->AnimalDisplayButton();
}

// --- coming and going --------------------------------------------------------------------------------------

void PetsCollectionPopup::Show(float time) {
    PopupBase::Show(time);
    innerFrame->ResetScroll();
    innerFrame->SetDefaultLayout();
    if (enableAnimalInspectorOnShow) ShowFirstEntry();
    for (const auto& entry : entries)
        entry->ShowNewEntryNotification(IsNotificationShown(entry->AnimalKey()));
    wasShown = true;
    timesOpened = timesOpened + 1;
}

void PetsCollectionPopup::Hide(float time) {
    PopupBase::Hide(time);
    if (!std::exchange(wasShown, false)) return;
    entryInspector->TryHide();
    innerFrame->SetInspectorLayout(false);
    Deactivate(rarityTabs);
    Deactivate(speciesTabs);
    ResetCurrentCachedFilters();
    FilterEntries();
    Deselect();
}

void PetsCollectionPopup::ResetCurrentCachedFilters() {
    currentRarityFilter = PetsCollectionTabType::None;
    currentSpeciesFilter = PetsCollectionTabType::None;
}

void PetsCollectionPopup::EnableInteractionOnEntries(bool enable) {
    for (const auto& entry : entries) entry->EnableInteraction(enable);
}

void PetsCollectionPopup::EnableScrollRectInteraction(bool enable) {
    scrollRect->SetEnabled(enable);
    if (auto* bar = Object().FindInChildren<engine::Scrollbar>(true)) bar->SetInteractable(enable);
}

void PetsCollectionPopup::EnableTabs(bool enable) {
    for (const auto& tabs : {rarityTabs, speciesTabs})
        for (const auto& tab : tabs) tab->SetInteractable(enable);
}

}
