#pragma once
#include <string>

#include "tessary/collection/AnimalData.h"

namespace Tessary::Collection {

/// The colours as the saved plan counts them.
enum class TileColor { None, Pink, Purple, Blue, Green, Orange, Red, Yellow };

/// Throws for `None`.
TileColorType ConvertTileColorEnum(TileColor color);
TileColor ConvertColorTypeEnum(TileColorType color);

/// Places in the player's own order of colours. The first two are the same for everybody, pink and purple.
enum class ColorFlags {
    None = 0,
    Color1 = 1,
    Color2 = 2,
    Color3 = 4,
    Color4 = 8,
    Color5 = 16,
    Color6 = 32,
    Color7 = 64
};

/// Which animals suit a reward: universal ones, or those of one of the primary colours and, if there are
/// secondary ones, one of these.
struct RewardData {
    bool isUniversal = false;
    std::vector<ColorFlags> primaryColor;
    std::vector<ColorFlags> secondaryColor;

    void Fields(engine::FieldVisitor& field);
};

/// What the plan has to know of an animal.
struct AnimalSelectionData {
    std::string key;
    AnimalSpeciesType species = AnimalSpeciesType::Pompkins;
    int requiredPieces = 0;
    bool isUniversal = false;
    TileColor primaryColor = TileColor::None;
    /// Only of an animal with exactly two.
    TileColor secondaryColor = TileColor::None;

    AnimalSelectionData() = default;
    explicit AnimalSelectionData(const AnimalData& animal);
    bool operator==(const AnimalSelectionData&) const = default;
};

/// An animal to be won, and the chest that completes it.
struct RewardAnimal {
    RewardData reward;
    int rewardIndex = 1;
    /// In place of the animal's own number.
    int requiredPieces = 1;

    /// Chosen when the plan is made; without a key when none was found.
    AnimalSelectionData animal;

    void Fields(engine::FieldVisitor& field);
};

}
