#include "tessary/collection/view/sets/CollectionSet.h"

#include <algorithm>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/collection/view/kaps/PreviewKap.h"
#include "tessary/shared/maths/RectTransformExtensions.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

using engine::Ease;
using engine::Tween;
using Tessary::Analytics::GameplayAnalytics;

namespace Tessary::Collection {

namespace {

const engine::Registered<CollectionSet> registered{"CollectionSet"};

constexpr float KAP_APPEAR_TIME = 0.2f;
constexpr float KAP_APPEAR_DELAY = 0.05f;

bool IsUnlocked(const Asset<AnimalData>& animal) {
    return animal->IsUnlocked;
}

}

// --- sets without a row ------------------------------------------------------------------------------------

AnimalDataList CollectionSet::GetAnimalDataList(const CollectionSetData& set) {
    std::vector<int> indexes = set.rewardIndexList;
    std::sort(indexes.begin(), indexes.end());
    std::vector<std::string> keys;
    for (const int index : indexes)
        keys.push_back(RewardManager::Instance->GetRewardAnimalKeyAtRewardIndex(index));
    return AnimalManager::Instance->GetAnimalsData(keys);
}

Asset<AnimalData> CollectionSet::GetLastAnimalData(const CollectionSetData& set) {
    const AnimalDataList animals = GetAnimalDataList(set);
    return animals.empty() ? Asset<AnimalData>() : animals.back();
}

bool CollectionSet::CanSetBeClaimed(const CollectionSetData& set) {
    const AnimalDataList animals = GetAnimalDataList(set);
    if (animals.empty() || !std::all_of(animals.begin(), animals.end(), Collection::IsUnlocked)) return false;
    return !AnimalManager::Instance->IsAnimalUnlocked(set.rewardAnimal->FullKey()) ||
           UnhatchedAnimalsData::IsAnimalUnclaimed(*set.rewardAnimal);
}

bool CollectionSet::IsInProgress(const CollectionSetData& set) {
    const AnimalDataList animals = GetAnimalDataList(set);
    return std::any_of(animals.begin(), animals.end(),
                       [](const auto& animal) { return animal->PiecesCollected > 0; });
}

// --- the row -----------------------------------------------------------------------------------------------

void CollectionSet::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scaleObject", scaleObject);
    field("setKapPrefab", setKapPrefab);
    field("setKapParent", setKapParent);
    field("arrow", arrow);
    field("prizeKap", prizeKap);
    field("setTitleText", setTitleText);
    field("bgImages", bgImages);
    field("lockedBgMaterial", lockedBgMaterial);
}

void CollectionSet::Init(int newSetNumber, const CollectionSetData& set, Action newOnClose,
                         engine::Callback<const std::string&> newOnSummonAnimal) {
    setNumber = newSetNumber;
    setName = set.setName;
    onClose = std::move(newOnClose);
    onSummonAnimal = std::move(newOnSummonAnimal);
    Object().name = "CollectionSet_" + setName;
    setTitleText->SetText(setName);

    for (const Asset<AnimalData>& animal : GetAnimalDataList(set)) {
        PreviewKap& kap = engine::Instantiate(*setKapPrefab, setKapParent.Get());
        kap.Init(animal, {});
        kap.ShowNewEntryNotification(false);
        kaps.push_back(kap);
    }
    prize = set.rewardAnimal;
    if (IsUnlocked()) TryUnlockPrizeAnimal();
    prizeKap->Init(prize, {this, &CollectionSet::OnPrizeKapClicked});
    UpdatePrizeKapVisuals();
    UpdateVisualsBasedOnKapProgress();
}

bool CollectionSet::IsUnlocked() const {
    return !kaps.empty() &&
           std::all_of(kaps.begin(), kaps.end(), [](const auto& kap) { return kap->IsUnlocked(); });
}

bool CollectionSet::IsStarted() const {
    return std::any_of(kaps.begin(), kaps.end(),
                       [](const auto& kap) { return kap->Animal()->PiecesCollected > 0; });
}

bool CollectionSet::CanSetBeClaimed() const {
    return IsUnlocked() && UnhatchedAnimalsData::IsAnimalUnclaimed(*prize);
}

void CollectionSet::UpdatePrizeKapVisuals() {
    const bool isUnlocked = IsUnlocked();
    prizeKap->ShowNewEntryNotification(UnhatchedAnimalsData::IsAnimalUnclaimed(*prize));
    prizeKap->EnableGreenButton(isUnlocked);
    prizeKap->Button().SetInteractable(isUnlocked);
}

void CollectionSet::UpdatePrizeKap() {
    prizeKap->UpdateProgress();
    UpdatePrizeKapVisuals();
}

void CollectionSet::UpdateVisualsBasedOnKapProgress() {
    for (const auto& kap : kaps) {
        kap->EnableCheckMark(kap->IsUnlocked());
        kap->EnableGreenButton(false);
        kap->Button().SetInteractable(false);
    }
    const bool isStarted = IsStarted();
    prizeKap->SetDoNotShowLockedFrame(isStarted);
    prizeKap->UpdateProgress();
    const auto material = isStarted ? Asset<engine::Material>() : lockedBgMaterial;
    for (const auto& image : bgImages) image->material = material;
    arrow->material = material;
}

bool CollectionSet::TryUpdateAnimal(const AnimalData& animal, bool animate) {
    const auto found = std::find_if(kaps.begin(), kaps.end(),
                                    [&](const auto& kap) { return kap->Animal().Get() == &animal; });
    if (found == kaps.end()) {
        if (prize.Get() == &animal) UpdatePrizeKap();
        return false;
    }
    (*found)->UpdateProgress();
    if (animate && (*found)->IsUnlocked()) (*found)->PlayUnlockParticles();
    UpdateVisualsBasedOnKapProgress();
    TryUnlockSet(animate);
    return true;
}

// --- the prize ---------------------------------------------------------------------------------------------

void CollectionSet::TryUnlockPrizeAnimal() {
    const std::string key = prize->FullKey();
    if (AnimalManager::Instance->IsAnimalUnlocked(key)) return;
    prize->SetUnlocked();
    if (UnhatchedAnimalsData::IsAnimalUnclaimed(key)) return;
    UnhatchedAnimalsData::AddUnclaimedAnimal(key);
    GameplayAnalytics::TrackSetUnlocked(setNumber);
}

void CollectionSet::TryUnlockSet(bool animate) {
    if (!IsUnlocked()) return;
    TryUnlockPrizeAnimal();
    if (animate && Object().IsActiveInHierarchy()) {
        Stop(unlocking);
        isUnlocking = true;
        unlocking = Run(UnlockSequence());
    } else {
        UpdatePrizeKap();
    }
}

Routine CollectionSet::UnlockSequence() {
    co_await Seconds(0.2f);
    for (std::size_t i = 0; i < kaps.size(); ++i) {
        kaps[i]->PlayUpdateParticles();
        kaps[i]->PlayNewKapEffect();
        co_await Seconds(0.1f);
    }
    arrowScaling = Tween::Scale(arrow->Object(), vec3(0.8f), 0.1f, {.easing = Ease::InBack});
    co_await Seconds(0.1f);
    arrowScaling = Tween::Scale(arrow->Object(), vec3(1), 0.1f, {.easing = Ease::OutBack});
    co_await Seconds(0.1f);
    prizeKap->PlayUnlockParticles();
    prizeKap->PlayNewKapEffect();
    FinishUnlocking();
}

void CollectionSet::FinishUnlocking() {
    if (std::exchange(isUnlocking, false)) UpdatePrizeKap();
}

void CollectionSet::OnDisable() {
    FinishUnlocking();
}

void CollectionSet::OnPrizeKapClicked(CollectionKap&) {
    const std::string key = prize->FullKey();
    if (!UnhatchedAnimalsData::IsAnimalUnclaimed(key)) {
        onSummonAnimal(key);
        return;
    }
    GameplayAnalytics::TrackSetClaimed(setNumber);
    // In this order: should the game end in between, the complete set offers its prize again.
    UnhatchedAnimalsData::RemoveUnclaimedAnimalFromList(key);
    AnimalManager::Instance->UnlockAnimal(key);
    prizeKap->ShowNewEntryNotification(false);
    onClose();
}

// --- motion ------------------------------------------------------------------------------------------------

void CollectionSet::Appear(float time, float delay) {
    scaleObject->SetLocalScale(vec3(0));
    scaling = Tween::Scale(*scaleObject, vec3(1), time, {.delay = delay, .easing = Ease::OutBack});

    float kapDelay = delay + time / 2;
    for (const auto& kap : kaps) {
        kap->Appear(KAP_APPEAR_TIME, kapDelay);
        kapDelay += KAP_APPEAR_DELAY;
    }
    arrow->Object().SetLocalScale(vec3(0));
    arrowScaling =
        Tween::Scale(arrow->Object(), vec3(1), KAP_APPEAR_TIME, {.delay = kapDelay, .easing = Ease::OutBack});
    prizeKap->Appear(KAP_APPEAR_TIME, kapDelay + KAP_APPEAR_DELAY,
                     {this, &CollectionSet::TryPlayPulsateAnimation});
}

void CollectionSet::TryPlayPulsateAnimation() {
    if (!std::exchange(isPulsateAnimationEnabled, false)) return;
    Object().SetLocalScale(vec3(1));
    scaleObject->SetLocalScale(vec3(1));
    scaling = Tween::Scale(*scaleObject, vec3(1.1f, 1.1f, 1), 0.15f,
                           {.easing = Ease::InOutQuad, .backAndForth = true});
}

bool CollectionSet::IsVisibleInside(const SceneObject& rect) const {
    return Shared::RectTransformExtensions::Overlaps(rect, Object()) || prizeKap->IsVisibleInside(rect);
}

void CollectionSet::SetVisibility(bool visible) {
    scaleObject->SetActive(visible);
}

}
