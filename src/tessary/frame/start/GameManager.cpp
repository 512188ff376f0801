#include "tessary/frame/start/GameManager.h"

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/coins/CoinsController.h"
#include "tessary/collection/kaps/KapVisualsController.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/dollhouse/rooms/RoomUnlockController.h"
#include "tessary/frame/progress/SaveDataVersionManager.h"
#include "tessary/frame/progress/SavedDataHelper.h"
#include "tessary/frame/start/Yielder.h"

using Quillory::SavedData;

namespace Tessary::Shared {

namespace {
const engine::Registered<GameManager> registered{"GameManager"};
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
    // Whoever has an unreadable mark has played before.
    FirstLaunch = !SavedData::HasKey(FIRST_LAUNCH_FLAG_SAVEDATA_KEY) ||
                  SavedDataHelper::GetInt(FIRST_LAUNCH_FLAG_SAVEDATA_KEY, 1) == 0;
    if (FirstLaunch) SavedData::SetInt(FIRST_LAUNCH_FLAG_SAVEDATA_KEY, 1);
}

void GameManager::OnStart() {
    animalManager->Initialize();
    rewardManager->Initialize();
    roomsUnlockController->Initialize();
    coinsController->Initialize();
}

Routine GameManager::Delay(float seconds, Action callback) {
    if (seconds > 0) co_await Yielder::Wait(seconds);
    callback();
}

Routine GameManager::WaitUntil(std::function<bool()> predicate, Action callback) {
    co_await engine::Until(std::move(predicate));
    callback();
}

Routine GameManager::WaitOneFrame(Action callback) {
    co_await engine::NextFrame;
    callback();
}

}
