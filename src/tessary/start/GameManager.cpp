#include "tessary/start/GameManager.h"

#include "quillory/base/saved_data/Saved.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/kaps/KapVisualsController.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/start/SaveDataVersionManager.h"

using namespace Tessary::Shared;

namespace Tessary::Start {

namespace {
const engine::Registered<GameManager> registered{"GameManager"};
/// Whoever has an unreadable mark has played before.
Quillory::Saved<int> hasPlayed{std::string(GameManager::FIRST_LAUNCH_FLAG_SAVEDATA_KEY), 1};
}

void GameManager::Fields(engine::FieldVisitor& field) {
    Singleton::Fields(field);
    field("animalManager", animalManager);
    field("roomsUnlockController", roomsUnlockController);
    field("rewardManager", rewardManager);
    field("kapVisualsController", kapVisualsController);
    field("coinsController", coinsController);
}

void GameManager::OnWake() {
    Singleton::OnWake();
    if (!IsKept()) return;

    SaveDataVersionManager::CheckVersion();
    Object().SetPersistent();
    FirstLaunch = !hasPlayed.IsSaved() || hasPlayed == 0;
    if (FirstLaunch) hasPlayed = 1;
}

void GameManager::OnStart() {
    animalManager->Initialize(FirstLaunch);
    rewardManager->Initialize();
    roomsUnlockController->Initialize();
    coinsController->Initialize();
}

}
