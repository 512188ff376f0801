#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "tessary/dollhouse/stars/UsedStarItems.h"
#include "tessary/shared/objects/Singleton.h"
#include "tessary/shared/world/BoosterData.h"

namespace Tessary::Dollhouse {

class DollhouseAnimal;
class DollhouseAnimalController;
class DollhouseCameraController;
class DollhouseCanvas;
class House;
class RewardStarBar;
class RoomRewardStar;

/// So many stars fill the bar in a house with so many open rooms.
struct BarFillRequirement {
    int roomsUnlocked = 0;
    int requiredAmount = 1;

    void Fields(engine::FieldVisitor& field);
};

/// How many stars a thing of the house gives, and how often it is so many.
struct RewardStarSpawnAmount {
    int amount = 1;
    int weight = 1;

    void Fields(engine::FieldVisitor& field);
};

/// Stars that pop out with each hatched animal and fill a bar. A full bar gives a booster or a refresh for
/// the levels. What was collected is saved at once.
class RewardStarManager : public Shared::Singleton<RewardStarManager>, public engine::ContentCheck {
public:
    /// "reward|collected|required", such as "-1|3|10" for a refresh.
    static constexpr std::string_view REWARD_STAR_DATA_SAVEDATA_KEY = "RewardStarData";

    bool HasActiveStars() const { return !activeStars.empty(); }
    /// They all count, wherever they are.
    void CompleteAllActiveStarsImmediately();

    // --- things of the house that give stars -----------------------------------------------------
    bool CanItemClaimRewardStars(const std::string& itemTag) const { return !usedItems.Contains(itemTag); }
    /// New stars, for the caller to place. None while the thing rests.
    std::vector<Ref<RoomRewardStar>> TryClaimRewardStars(const std::string& itemTag, bool is2D);
    void ClearUsedItemsAndCooldowns() { usedItems.Clear(); }

    // --- for stars -------------------------------------------------------------------------------
    /// One has arrived.
    void IncreaseStarCount();
    /// Before it counts, or without.
    void RemoveStarFromActiveList(const RoomRewardStar& star);
    /// In the world, at depth 0.
    vec3 GetStarBarTargetPos() const;
    void PlayStarBarCollectParticles();

    void Fields(engine::FieldVisitor& field) override;
    /// Tables whose order matters.
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override { usedItems.Update(); }

private:
    /// What a full bar gives: a booster, or a refresh without one.
    using Reward = std::optional<BoosterType>;

    RewardStarBar& Bar() const;
    float FilledShare() const;
    RoomRewardStar& GetNewRewardStar(bool is2D);
    void OnAnimalHatched(DollhouseAnimal& animal);
    void FinishAll(bool collect);
    /// The last animal has hatched and its star has arrived: it fills what is left of the bar, which would
    /// promise a present for ever.
    void FillWithLastStar();

    void Load();
    void Save() const;
    void SetNewRewardRandom();
    int RequiredAmountForOpenRooms() const;
    Asset<engine::Sprite> GetRewardSprite(Reward shown) const;
    /// All of the bar at once: present, number and filling. After the last present there is none.
    void ShowProgress();

    void OnBarFillEnd();
    Routine GiveRewards();
    /// The present's picture comes into the middle of the screen, where it is counted, and flies into the
    /// play button.
    Routine ShowReward(Reward given, int countBefore);
    /// Counts the present up, before the child's eyes.
    void ShowCountPopup(Reward given, int countBefore, Action onClosed);

    Ref<House> dollhouseController;
    Ref<DollhouseAnimalController> animalController;
    Ref<DollhouseCameraController> cameraController;
    Ref<DollhouseCanvas> canvas;
    /// Among the things of a room, and before everything.
    Ref<RoomRewardStar> rewardStarPrefab;
    Ref<RoomRewardStar> rewardStarPrefab2D;
    std::vector<RewardStarSpawnAmount> starSpawnAmounts;
    std::vector<BarFillRequirement> barFillRequirements;
    Asset<AllBoostersData> boosterData;
    Asset<engine::Sprite> HexGameRefreshSprite;

    Reward reward;
    int collectedStarCount = 0;
    int currentRequiredStarAmount = 1;
    /// While it runs, the bar stands full until its present comes.
    RoutineHandle giving;
    std::vector<Ref<RoomRewardStar>> activeStars;
    UsedStarItems usedItems;
};

}
