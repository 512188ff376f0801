#include "tessary/dollhouse/stars/RewardStarManager.h"

#include <algorithm>

#include "engine/drawing/Screen.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/routines/Tween.h"
#include "engine/time/Random.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/animals/DollhouseAnimalController.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/dollhouse/overlay/DollhouseCanvasReferences.h"
#include "tessary/dollhouse/overlay/HexGamePlayButton.h"
#include "tessary/dollhouse/overlay/RewardStarBar.h"
#include "tessary/dollhouse/stars/RoomRewardStar.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/popups/CountPopups.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/RefreshCount.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"

using engine::Tween;
using Tessary::Shared::RefreshCount;
using Tessary::Shared::UI::PopupType;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<RewardStarManager> registered{"RewardStarManager"};

// A star pops out of its animal.
constexpr vec3 STAR_OFFSET{0, 0.5f, -0.1f};
constexpr float STAR_SCALE = 1.4f;
constexpr float STAR_DISTANCE = 3;
constexpr float BAR_SHOW_TIME = 0.3f;
constexpr float REFRESH_SPRITE_SCALE = 0.85f;
/// In saved data, where boosters have their own numbers.
constexpr int REFRESH = -1;
/// "reward|collected|required"
Quillory::Saved<std::string> savedBar{std::string(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY)};

bool HaveAllAnimalsHatched() {
    const Collection::AnimalManager& manager = *Collection::AnimalManager::Instance;
    return DollhouseAnimalController::GetUnhatchedAnimalData().empty() &&
           std::ranges::all_of(manager.GetAllAnimalsData(), [&](const auto& animal) {
               return manager.IsAnimalUnlocked(animal->FullKey());
           });
}

}

void BarFillRequirement::Fields(engine::FieldVisitor& field) {
    field("roomsUnlocked", roomsUnlocked);
    field("requiredAmount", requiredAmount);
}

void RewardStarSpawnAmount::Fields(engine::FieldVisitor& field) {
    field("amount", amount);
    field("weight", weight);
}

void RewardStarManager::Fields(engine::FieldVisitor& field) {
    Singleton::Fields(field);
    field("dollhouseController", dollhouseController);
    field("animalController", animalController);
    field("cameraController", cameraController);
    field("canvas", canvas);
    field("rewardStarPrefab", rewardStarPrefab);
    field("rewardStarPrefab2D", rewardStarPrefab2D);
    field("starSpawnAmounts", starSpawnAmounts);
    field("barFillRequirements", barFillRequirements);
    field("boosterData", boosterData);
    field("HexGameRefreshSprite", HexGameRefreshSprite);
}

void RewardStarManager::FindFaults(std::vector<std::string>& faults) {
    if (barFillRequirements.empty() || starSpawnAmounts.empty())
        faults.push_back("without both tables nobody knows how many stars there are");
    if (!std::ranges::is_sorted(barFillRequirements, {}, &BarFillRequirement::roomsUnlocked))
        faults.push_back("barFillRequirements must go from few rooms to many");
}

void RewardStarManager::OnWake() {
    Singleton::OnWake();
    if (!IsKept()) return;
    Listen(Shared::SceneTransitionManager::SceneTransitionOutEvent,
           &RewardStarManager::CompleteAllActiveStarsImmediately);
}

void RewardStarManager::OnEnable() {
    Listen(animalController->OnAnimalHatched, &RewardStarManager::OnAnimalHatched);
}

void RewardStarManager::OnStart() {
    Load();
    usedItems.Load();
    FillWithLastStar();
    ShowProgress();
    // The bar was full when the game ended, before it had given anything.
    OnBarFillEnd();
}

RewardStarBar& RewardStarManager::Bar() const {
    return canvas->References().StarBar();
}

float RewardStarManager::FilledShare() const {
    return std::min(static_cast<float>(collectedStarCount) / static_cast<float>(currentRequiredStarAmount),
                    1.0f);
}

// --- stars -------------------------------------------------------------------------------------------------

RoomRewardStar& RewardStarManager::GetNewRewardStar(bool is2D) {
    RoomRewardStar& star = engine::Instantiate(is2D ? *rewardStarPrefab2D : *rewardStarPrefab);
    activeStars.emplace_back(star);
    return star;
}

std::vector<Ref<RoomRewardStar>> RewardStarManager::TryClaimRewardStars(const std::string& itemTag,
                                                                        bool is2D) {
    if (!CanItemClaimRewardStars(itemTag)) return {};
    int total = 0;
    for (const RewardStarSpawnAmount& row : starSpawnAmounts) total += row.weight;
    int drawn = engine::Random::Int(0, total);
    std::vector<Ref<RoomRewardStar>> stars;
    for (const RewardStarSpawnAmount& row : starSpawnAmounts) {
        if (drawn < row.weight) {
            for (int i = 0; i < row.amount; ++i) stars.emplace_back(GetNewRewardStar(is2D));
            break;
        }
        drawn -= row.weight;
    }
    usedItems.Add(itemTag);
    return stars;
}

void RewardStarManager::OnAnimalHatched(DollhouseAnimal& animal) {
    Bar().Show(BAR_SHOW_TIME, 0);
    RoomRewardStar& star = GetNewRewardStar(true);
    star.Object().SetPosition(animal.Position() + STAR_OFFSET);
    star.Object().SetLocalScale(animal.Object().LocalScale() * STAR_SCALE);
    const float side = engine::Random::Float(-STAR_DISTANCE, STAR_DISTANCE);
    star.AppearOnTheGround(*this, animal.Position() + vec3(side, 0, 0));
}

void RewardStarManager::CompleteAllActiveStarsImmediately() {
    FinishAll(true);
}

void RewardStarManager::FinishAll(bool collect) {
    // Each of them leaves the list, and may take the others along.
    while (!activeStars.empty()) {
        const Ref<RoomRewardStar> star = activeStars.back();
        activeStars.pop_back();
        if (star) star->FinalizeCollection(collect);
    }
}

void RewardStarManager::RemoveStarFromActiveList(const RoomRewardStar& star) {
    std::erase_if(activeStars, [&](const auto& active) { return !active || active == &star; });
}

vec3 RewardStarManager::GetStarBarTargetPos() const {
    return cameraController->ScreenToWorldPoint(vec3(vec2(Bar().GetStarTargetPos()), 0));
}

void RewardStarManager::PlayStarBarCollectParticles() {
    Bar().PlayCollectParticles();
}

void RewardStarManager::IncreaseStarCount() {
    ++collectedStarCount;
    FillWithLastStar();
    Save();
    if (!engine::IsRunning(giving)) {
        Bar().SetBarTextAmount(collectedStarCount, currentRequiredStarAmount);
        Bar().AnimateToFillAmount(FilledShare(), {this, &RewardStarManager::OnBarFillEnd});
    }
    if (collectedStarCount == currentRequiredStarAmount) FinishAll(false);
}

void RewardStarManager::FillWithLastStar() {
    if (collectedStarCount > 0 && activeStars.empty() && HaveAllAnimalsHatched())
        collectedStarCount = std::max(collectedStarCount, currentRequiredStarAmount);
}

// --- what was saved ----------------------------------------------------------------------------------------

void RewardStarManager::Load() {
    int saved = 0;
    int collected = 0;
    int required = 0;
    if (std::sscanf(savedBar->c_str(), "%9d|%9d|%9d", &saved, &collected, &required) == 3 && required > 0 &&
        collected >= 0 &&
        (saved == REFRESH || boosterData->GetBoosterData(static_cast<BoosterType>(saved)))) {
        if (saved != REFRESH) reward = static_cast<BoosterType>(saved);
        collectedStarCount = collected;
        currentRequiredStarAmount = required;
        return;
    }
    currentRequiredStarAmount = RequiredAmountForOpenRooms();
    SetNewRewardRandom();
}

void RewardStarManager::Save() const {
    const int saved = reward ? static_cast<int>(*reward) : REFRESH;
    savedBar = std::to_string(saved) + "|" + std::to_string(collectedStarCount) + "|" +
               std::to_string(currentRequiredStarAmount);
}

int RewardStarManager::RequiredAmountForOpenRooms() const {
    const int open = Rooms::RoomUnlockController::Instance->GetUnlockedRoomCount();
    int amount = barFillRequirements.back().requiredAmount;
    for (const BarFillRequirement& row : barFillRequirements)
        if (row.roomsUnlocked <= open) amount = row.requiredAmount;
    return amount;
}

void RewardStarManager::SetNewRewardRandom() {
    const BoosterData* booster = boosterData->TryGetRandomUnlockedBooster();
    reward = booster ? Reward(booster->BoosterType()) : Reward();
    Save();
}

Asset<engine::Sprite> RewardStarManager::GetRewardSprite(Reward shown) const {
    return shown ? boosterData->GetBoosterData(*shown)->Icon() : HexGameRefreshSprite;
}

void RewardStarManager::ShowProgress() {
    if (collectedStarCount == 0 && activeStars.empty() && HaveAllAnimalsHatched())
        return Bar().Retire(BAR_SHOW_TIME);
    Bar().SetRewardSprite(GetRewardSprite(reward), reward ? 1 : REFRESH_SPRITE_SCALE);
    Bar().SetBarTextAmount(collectedStarCount, currentRequiredStarAmount);
    Bar().SetBarFillAmount(FilledShare());
}

// --- a full bar --------------------------------------------------------------------------------------------

void RewardStarManager::OnBarFillEnd() {
    if (!engine::IsRunning(giving)) giving = Run(GiveRewards());
}

Routine RewardStarManager::GiveRewards() {
    while (collectedStarCount >= currentRequiredStarAmount) {
        // It belongs to the player before anything is shown.
        const Reward given = reward;
        const int countBefore = given ? AllBoostersData::GetBoosterCount(*given) : RefreshCount::Get();
        if (given) {
            AllBoostersData::AddBooster(*given, 1);
        } else {
            RefreshCount::Add(1);
        }
        collectedStarCount -= currentRequiredStarAmount;
        SetNewRewardRandom();

        // First the child sees the last egg hatch and the rooms that open.
        co_await engine::Until([this] { return dollhouseController->IsTouchEnabled(); });
        canvas->PopupsController().HideActivePopup();
        if (!canvas->CollectionView().IsShown()) co_await ShowReward(given, countBefore);
        // Others may have arrived in the meantime.
        ShowProgress();
    }
}

Routine RewardStarManager::ShowReward(Reward given, int countBefore) {
    constexpr float FLIGHT_TIME = 0.5f;
    constexpr float SCALE_IN_THE_MIDDLE = 2;
    canvas->SetButtonInteraction(false);
    const Ref<SceneObject> picture = Bar().TakeOutReward();
    ShowProgress();
    const vec3 middle(vec2(engine::Screen::Size()) / 2.0f, 0);
    Tween::Scale(*picture, picture->LocalScale() * SCALE_IN_THE_MIDDLE, FLIGHT_TIME,
                 {.easing = engine::Ease::OutCubic});
    co_await Tween::Move(*picture, middle, FLIGHT_TIME, {.easing = engine::Ease::OutCubic});
    engine::Answer<> closed;
    ShowCountPopup(given, countBefore, closed);
    co_await closed;
    canvas->SetButtonInteraction(true);

    const Ref<HexGamePlayButton> button = canvas->References().PlayButton();
    if (button->Object().IsActiveInHierarchy()) {
        Tween::Scale(*picture, vec3(0), FLIGHT_TIME, {.easing = engine::Ease::InCubic});
        co_await Tween::Move(*picture, button->Object().Position(), FLIGHT_TIME,
                             {.easing = engine::Ease::InCubic});
        button->PlayCollectParticles();
    }
    picture->Destroy();
}

void RewardStarManager::ShowCountPopup(Reward given, int countBefore, Action onClosed) {
    Shared::UI::PopupsController& popups = canvas->PopupsController();
    if (given) {
        popups.ShowPopup<Shared::UI::BoosterCountPopup>(PopupType::BoosterCount)
            ->InitCountIncrease(GetRewardSprite(given), countBefore, 1, {}, std::move(onClosed));
    } else {
        popups.ShowPopup<Shared::UI::RefreshCountPopup>(PopupType::RefreshCount)
            ->InitRefreshCountIncrease(countBefore, 1, {}, std::move(onClosed));
    }
}

}
