#include "tessary/dollhouse/WaitingEggs.h"

#include <algorithm>

#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"

using Tessary::Collection::AnimalManager;
using Tessary::Collection::UnhatchedAnimalsData;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<WaitingEggs> registered{"WaitingEggs"};
}

void WaitingEggs::OnStart() {
    for (const std::string& fullKey : UnhatchedAnimalsData::GetUnhatchedAnimals()) Hatch(fullKey);
    Rooms::RoomUnlockController& rooms = *Rooms::RoomUnlockController::Instance;
    rooms.Reinitialize();
    rooms.Save();
}

void WaitingEggs::Hatch(const std::string& fullKey) {
    UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(fullKey);
    const AnimalManager& animals = *AnimalManager::Instance;
    if (!animals.IsAnimalIAP(fullKey)) Shared::CollageUnlockAnimalData::AddCollageUnlockReady(fullKey);
    const auto hatched = std::ranges::count_if(
        animals.GetAllUnlockedAnimalKeys(),
        [](const std::string& key) { return !UnhatchedAnimalsData::IsAnimalUnhatched(key); });
    Analytics::OnboardingAnalytics::TrackHatchedEgg(static_cast<int>(hatched));
}

}
