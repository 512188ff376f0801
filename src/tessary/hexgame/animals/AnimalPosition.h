#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Collection {
class AnimalData;
}

namespace Tessary::HexGame {

class Animal;
class Background;

/// A place beside the board where an animal rests after its move.
class AnimalPosition {
public:
    /// Once, while the thing that it lies on stands where it was authored.
    void Init(Background& newBackground);

    /// The background has to know the board.
    vec3 GetWorldPos() const;
    vec3 GetWorldPos(Background& newBackground);
    /// It lies on something that moves.
    bool ShouldUpdatePos() const { return static_cast<bool>(relativeObject); }

    int SortingOrder() const { return sortingOrder; }
    bool IsOccupied() const { return static_cast<bool>(animal); }
    /// The animal is still on its way.
    bool IsBeingOccupied() const;
    void Occupy(Animal& newAnimal);
    /// Hands out the one that was here; nothing when the place was free.
    Animal* RemoveAnimal();
    /// Nothing when the place is free.
    const Collection::AnimalData* TryGetOccupyingAnimalData() const;
    /// An animal has arrived.
    void SpawnVfx(Animal& newAnimal) const;

    void Fields(engine::FieldVisitor& field);

private:
    /// From the middle of the board, as wide and as high as it is seen there.
    vec2 position{0};
    /// Within the places beside the board.
    int sortingOrder = 0;
    /// Part of the background, or nothing.
    Ref<SceneObject> relativeObject;

    vec2 offsetFromRelativeObject{0};
    float relativeObjectScale = 1;
    Ref<Animal> animal;
    Ref<Background> background;
};

}
