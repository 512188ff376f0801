#pragma once
#include "tessary/shared/objects/Singleton.h"

namespace Tessary::Collection {
class AnimalManager;
class KapVisualsController;
class RewardManager;
}
namespace Tessary::Rooms {
class RoomUnlockController;
}
namespace Tessary::Shared {
class CoinsController;
}

namespace Tessary::Start {

/// Starts the game and keeps what lives as long as it: brings old saved data up to date before anybody reads
/// it, then initialises animals, rewards, rooms and coins, in this order.
class GameManager : public Shared::Singleton<GameManager> {
public:
    static constexpr std::string_view FIRST_LAUNCH_FLAG_SAVEDATA_KEY = "FirstLaunch";

    /// In this run the game started for the first time on this device.
    static inline bool FirstLaunch = false;

    static Ref<Rooms::RoomUnlockController> RoomsUnlockController() {
        return Instance->roomsUnlockController;
    }
    static Ref<Collection::KapVisualsController> KapVisualsController() {
        return Instance->kapVisualsController;
    }
    static Ref<Shared::CoinsController> CoinsController() { return Instance->coinsController; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    Ref<Collection::AnimalManager> animalManager;
    Ref<Rooms::RoomUnlockController> roomsUnlockController;
    Ref<Collection::RewardManager> rewardManager;
    Ref<Collection::KapVisualsController> kapVisualsController;
    Ref<Shared::CoinsController> coinsController;
};

}
