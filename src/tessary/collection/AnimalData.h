#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/authored/DataAsset.h"
#include "tessary/shared/world/AnimalSpeciesType.h"
#include "tessary/shared/world/AnimalVfxType.h"
#include "tessary/shared/world/TileColorType.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
}

namespace Tessary::Collection {

/// An animal that can be collected, and how far this player has come with it.
class AnimalData : public engine::DataAsset {
public:
    AnimalSpeciesType Species = AnimalSpeciesType::Pompkins;
    /// Its name among its species.
    std::string Key;
    /// Belongs to every player from the first start.
    bool IsIAP = false;
    /// Until it is complete. The plan of the reward chests may ask for another number.
    int RequiredPieces = 1;
    engine::Color KapBackColor;
    Asset<engine::Sprite> EggSprite;
    /// Only for universal animals; without it their kap has the usual rainbow.
    Asset<engine::Sprite> CustomKapFrameSprite;
    /// The tiles it hits: one colour, two in the order of `TileColorType`, or all seven for a universal
    /// animal.
    std::vector<TileColorType> ColorTypes;
    AnimalVfxType VfxType = AnimalVfxType::None;

    // The player's progress. `AnimalManager` saves it.
    int PiecesCollected = 0;
    /// Those that the player has, too, but that are still on their way into the collection. They are saved.
    int PiecesHeldBack = 0;
    bool IsUnlocked = false;

    /// "Pompkins/Bo": names it in saved data, on kaps and in chests.
    std::string FullKey() const;
    bool IsUnlockable() const { return PiecesCollected >= RequiredPieces; }
    /// More than two colours.
    bool IsUniversal() const { return ColorTypes.size() > 2; }
    bool HasColor(TileColorType color) const;

    std::string CreateRuntimeDataString() const;
    /// An empty text leaves everything as authored.
    void ReadRuntimeDataString(std::string_view text);
    void IncreasePieceAmountCollected(int amount) { PiecesCollected += amount; }
    /// Holds pieces back until they are shown.
    void ReducePieceAmountCollected(int amount);
    /// Shows so many of them, if there are any.
    void ShowHeldBackPieces(int amount);
    void SetUnlocked() { IsUnlocked = true; }
    void SetUnlockedBasedOnPieces() { IsUnlocked = IsUnlockable(); }
    void ResetData();

    void Fields(engine::FieldVisitor& field) override;
};

using AnimalDataList = std::vector<Asset<AnimalData>>;

}
