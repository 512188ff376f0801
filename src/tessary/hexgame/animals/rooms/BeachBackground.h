#pragma once
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/hexgame/animals/rooms/Background.h"

namespace Tessary::HexGame {

/// A room in which animals rest in the water.
class BeachBackground : public Background {
public:
    Animal* RemoveAnimal(AnimalPosition& place) override;
    void SpawnVfx(Animal& animal) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<Collection::AnimalWaterMask> waterEffectPrefab;
    engine::Pool<Collection::AnimalWaterMask> waterEffectPool;
};

}
