#pragma once
#include <string>
#include <string_view>

#include "tessary/collection/SavedKeys.h"
#include "tessary/shared/objects/Singleton.h"

namespace Tessary::Collection {

/// Remembers which animals the player has already put on a board: the kap of any other one shines as new.
class UsedKapsData : public Shared::MonoSingleton<UsedKapsData> {
public:
    static constexpr std::string_view USED_KAP_SAVEDATA_KEY = "UsedKaps";

    // By the animal's full key.
    static bool IsUsed(std::string_view animalKey);
    static void SaveAsUsed(std::string_view animalKey);
    static void RemoveFromUsed(std::string_view animalKey);

    bool IsKapUsed(std::string_view animalKey) const { return usedKapKeys.Contains(animalKey); }
    void SaveKapAsUsed(std::string_view animalKey);
    void RemoveKapFromUsed(std::string_view animalKey);
    void LoadUsedKapKeys() { usedKapKeys.Load(); }
    void SaveUsedKapKeys() const { usedKapKeys.Save(); }

protected:
    void OnWake() override;

private:
    SavedKeys usedKapKeys{USED_KAP_SAVEDATA_KEY};
};

}
