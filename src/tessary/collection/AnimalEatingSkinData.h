#pragma once
#include <string>
#include <vector>

#include "engine/objects/authored/DataAsset.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
}

namespace Tessary::Collection {

/// What animals wear while they eat, and the food they may hold.
class AnimalEatingSkinData : public engine::DataAsset {
public:
    const std::string& SkinName() const { return skinName; }
    const std::vector<std::string>& AttachmentsNames() const { return attachmentsNames; }
    const std::vector<Asset<engine::Sprite>>& FoodSprites() const { return foodSprites; }
    /// Nothing when there is no food.
    Asset<engine::Sprite> GetRandomFoodSprite() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::string skinName;
    std::vector<std::string> attachmentsNames;
    std::vector<Asset<engine::Sprite>> foodSprites;
};

}
