#pragma once
#include "tessary/hexgame/animals/RestingPlace.h"

namespace Tessary::Collection {
class AnimalData;
}

namespace Tessary::HexGame {

class Animal;
class Background;

/// A place beside the board where an animal rests after its move.
class AnimalPosition : public RestingPlace {
public:
    /// Once, while the thing that it lies on stands where it was authored.
    void Init(Background& newBackground);

    /// The background has to know the board.
    vec3 GetWorldPos() const override;
    vec3 GetWorldPos(Background& newBackground);
    bool ShouldUpdatePos() const override { return static_cast<bool>(relativeObject); }

    int SortingOrder() const override { return sortingOrder; }
    bool IsOccupied() const { return static_cast<bool>(animal); }
    /// The animal is still on its way.
    bool IsBeingOccupied() const;
    void Occupy(Animal& newAnimal);
    /// Hands out the one that was here; nothing when the place was free.
    Animal* RemoveAnimal();
    /// Nothing when the place is free.
    const Collection::AnimalData* TryGetOccupyingAnimalData() const;
    void SpawnVfx(Animal& newAnimal) const override;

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
