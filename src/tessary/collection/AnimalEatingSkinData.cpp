#include "tessary/collection/AnimalEatingSkinData.h"

#include "engine/drawing/Sprite.h"
#include "engine/time/Random.h"

namespace Tessary::Collection {

namespace {
const engine::RegisteredData<AnimalEatingSkinData> registered{"AnimalEatingSkinData"};
}

void AnimalEatingSkinData::Fields(engine::FieldVisitor& field) {
    field("skinName", skinName);
    field("attachmentsNames", attachmentsNames);
    field("foodSprites", foodSprites);
}

Asset<engine::Sprite> AnimalEatingSkinData::GetRandomFoodSprite() const {
    return foodSprites.empty() ? nullptr : engine::Random::Pick(foodSprites);
}

}
