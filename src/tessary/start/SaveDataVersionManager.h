#pragma once
#include <string_view>

namespace Tessary::Start {

/// Brings the saved data of older versions of the game up to date, version by version.
class SaveDataVersionManager {
public:
    static constexpr int CURRENT_VERSION = 5;
    static constexpr std::string_view SAVE_DATA_VERSION_KEY = "SaveDataVersion";

    /// Once in a run, after the store was loaded and before the game reads it.
    static void CheckVersion();
    static void PatchToCurrentVersion(int dataVersion);
};

}
