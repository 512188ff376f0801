#pragma once
#include "tessary/hexgame/play/rooms/Background.h"

namespace Tessary::Collection {
class AnimalWaterMask;
}

namespace Tessary::HexGame {

/// A room in which animals rest in the water.
class BeachBackground : public Background {
public:
    Animal* RemoveAnimal(AnimalPosition& place) override;
    void SpawnVfx(Animal& animal) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Collection::AnimalWaterMask& GetFreeWaterEffect();

    Ref<Collection::AnimalWaterMask> waterEffectPrefab;
    std::vector<Ref<Collection::AnimalWaterMask>> waterEffectPool;
};

}
