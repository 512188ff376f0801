#include "tessary/collection/popups/level_reward/LevelRewardCollectionPopup.h"

#include <algorithm>

#include "engine/ui/layout/LayoutGroup.h"
#include "tessary/collection/popups/level_reward/LevelRewardCollectionEntry.h"
#include "tessary/collection/rewards/RewardManager.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<LevelRewardCollectionPopup> registered{"LevelRewardCollectionPopup"};
}

void LevelRewardCollectionPopup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("entries", entries);
    field("gridLayout", gridLayout);
}

/// The last rows that hold all of the chest.
int LevelRewardCollectionPopup::StartIndex(int largestRewardedIndex) const {
    const int columns = gridLayout->columns;
    const int hidden = largestRewardedIndex - REWARD_ENTRY_ROWS * columns;
    return hidden > 0 ? columns * ((hidden + columns - 1) / columns) : 0;
}

void LevelRewardCollectionPopup::Init(const std::vector<std::string>& rewards) {
    PutEntriesBack();
    rewardedEntries.clear();

    const AnimalDataList& animals = RewardManager::Instance->GetRewardAnimals();
    const auto piecesOf = [&](const Asset<AnimalData>& animal) {
        return animal ? static_cast<int>(std::count(rewards.begin(), rewards.end(), animal->FullKey())) : 0;
    };
    const auto last = std::find_if(animals.rbegin(), animals.rend(), piecesOf);
    // An index counts from 1 here: so many animals are to be seen.
    const std::size_t start = StartIndex(static_cast<int>(animals.rend() - last));
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const auto animal = start + i < animals.size() ? animals[start + i] : Asset<AnimalData>();
        entries[i]->Object().SetActive(static_cast<bool>(animal));
        if (!animal) continue;
        const int pieces = piecesOf(animal);
        entries[i]->Init(animal, pieces);
        if (pieces > 0) rewardedEntries.push_back(entries[i]);
    }
}

void LevelRewardCollectionPopup::Appear(float time) {
    Object().SetLocalScale(0);
    scaling = engine::Tween::Scale(Object(), vec3(1), time, {.easing = engine::Ease::OutBack});
}

Ref<LevelRewardCollectionEntry> LevelRewardCollectionPopup::FindRewarded(const std::string& animalKey) const {
    const auto found = std::find_if(rewardedEntries.begin(), rewardedEntries.end(), [&](const auto& entry) {
        return entry->Animal()->FullKey() == animalKey;
    });
    return found == rewardedEntries.end() ? nullptr : *found;
}

void LevelRewardCollectionPopup::LiftRewardedEntries(engine::Callback<SceneObject&> lift) {
    gridLayout->SetEnabled(false);
    for (const auto& rewarded : rewardedEntries) {
        SceneObject& entry = rewarded->Object();
        liftedEntries.push_back({entry, entry.SiblingIndex(), entry.LocalPosition()});
    }
    for (const Lifted& lifted : liftedEntries) lift(*lifted.entry);
}

void LevelRewardCollectionPopup::PutEntriesBack() {
    std::vector<Lifted> lifted = std::exchange(liftedEntries, {});
    std::sort(lifted.begin(), lifted.end(),
              [](const Lifted& a, const Lifted& b) { return a.siblingIndex < b.siblingIndex; });
    for (const auto& [entry, siblingIndex, position] : lifted) {
        entry->SetParent(&gridLayout->Object());
        entry->SetSiblingIndex(siblingIndex);
        entry->SetLocalPosition(position);
        entry->SetLocalScale(1);
    }
    gridLayout->SetEnabled(true);
}

}
