#include "tessary/collection/rewards/RewardAnimal.h"

#include <stdexcept>

namespace Tessary::Collection {

TileColorType ConvertTileColorEnum(TileColor color) {
    if (const auto same = engine::ValueOf<TileColorType>(engine::NameOf(color))) return *same;
    throw std::invalid_argument("Cannot converts type " + std::string(engine::NameOf(color)) +
                                " to TileColorType");
}

TileColor ConvertColorTypeEnum(TileColorType color) {
    return engine::ValueOf<TileColor>(engine::NameOf(color)).value_or(TileColor::None);
}

void RewardData::Fields(engine::FieldVisitor& field) {
    field("isUniversal", isUniversal);
    field("primaryColor", primaryColor);
    field("secondaryColor", secondaryColor);
}

AnimalSelectionData::AnimalSelectionData(const AnimalData& animal)
    : key(animal.FullKey()),
      species(animal.Species),
      requiredPieces(animal.RequiredPieces),
      isUniversal(animal.IsUniversal()) {
    const auto& colors = animal.ColorTypes;
    primaryColor = colors.empty() ? TileColor::Blue : ConvertColorTypeEnum(colors.front());
    if (colors.size() == 2) secondaryColor = ConvertColorTypeEnum(colors.back());
}

void RewardAnimal::Fields(engine::FieldVisitor& field) {
    field("reward", reward);
    field("rewardIndex", rewardIndex);
    field("requiredPieces", requiredPieces);
}

}
