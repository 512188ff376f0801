#pragma once
#include <functional>

#include "tessary/frame/start/Singleton.h"

namespace Tessary::Collection {
class AnimalManager;
class CoinsController;
class KapVisualsController;
class RewardManager;
}
namespace Tessary::Dollhouse::Rooms {
class RoomUnlockController;
}

namespace Tessary::Shared {

/// Starts the game and keeps what lives as long as it: brings old saved data up to date before anybody reads
/// it, then initialises animals, rewards, rooms and coins, in this order.
class GameManager : public Singleton<GameManager> {
public:
    static constexpr std::string_view FIRST_LAUNCH_FLAG_SAVEDATA_KEY = "FirstLaunch";

    /// In this run the game started for the first time on this device.
    static inline bool FirstLaunch = false;

    static Ref<Dollhouse::Rooms::RoomUnlockController> RoomsUnlockController() {
        return Instance->roomsUnlockController;
    }
    static Ref<Collection::KapVisualsController> KapVisualsController() {
        return Instance->kapVisualsController;
    }
    static Ref<Collection::CoinsController> CoinsController() { return Instance->coinsController; }

    // Routines for the caller to run on its own component. They end silently with it.

    /// Without a positive time, it calls back before `Run` returns.
    static Routine Delay(float seconds, Action callback);
    static Routine WaitUntil(std::function<bool()> predicate, Action callback);
    static Routine WaitOneFrame(Action callback);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    Ref<Collection::AnimalManager> animalManager;
    Ref<Dollhouse::Rooms::RoomUnlockController> roomsUnlockController;
    Ref<Collection::RewardManager> rewardManager;
    Ref<Collection::KapVisualsController> kapVisualsController;
    Ref<Collection::CoinsController> coinsController;
};

}
