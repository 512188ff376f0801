#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Tessary::Shared {

/// The animals whose picture in the collage waits to be revealed, by their full keys.
class CollageUnlockAnimalData {
public:
    static constexpr std::string_view COLLAGE_UNLOCKS_READY_SAVEDATA_KEY = "CollageUnlocksReady";

    static void AddCollageUnlockReady(const std::string& animalKey);
    /// Each once, in the order in which they came.
    static std::vector<std::string> ReadSaveData();
    static void ClearSaveData();
    static bool HasAnyCollageUnlocks();
};

}
