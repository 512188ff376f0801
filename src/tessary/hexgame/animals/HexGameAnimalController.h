#pragma once
#include "engine/objects/Pool.h"
#include "tessary/hexgame/animals/Animal.h"

namespace Tessary {
class AnimalVfxPool;
}

namespace Tessary::HexGame {

/// Puts animals on the board and uses them again once they have left it.
class HexGameAnimalController : public Component {
public:
    void SetReferences(SceneObject& newAnimalParent) { animalParent = newAnimalParent; }

    /// A little before the cell, in the drawing order of its tiles.
    Animal& InstantiateAnimal(Asset<Collection::AnimalData> animalData, engine::ivec3 cell,
                              vec3 cellWorldPos);
    Animal& GetFromPoolOrSpawnNew(vec3 worldAnimalPos);
    /// Every animal leaves.
    void Clear();

    void ReactToGameOver(bool won);
    bool IsAnyDoingDamage() const;
    /// The first one with this full key; nothing when none is in play.
    Animal* TryGetAnimal(std::string_view animalKey) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<Animal> animalPrefab;
    Ref<AnimalVfxPool> animalVfxPool;
    Ref<SceneObject> animalParent;

    engine::Pool<Animal> animalsPool;
};

}
