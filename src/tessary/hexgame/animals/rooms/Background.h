#pragma once
#include <optional>
#include <span>

#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Pool.h"
#include "tessary/hexgame/animals/rooms/AnimalPosition.h"
#include "tessary/hexgame/light/TutorialObject.h"

namespace engine {
class SortingGroup;
class Tilemap;
}

namespace Tessary::HexGame {

/// The room around the board, with places where animals rest after their move.
class Background : public Component, public TutorialObject {
public:
    void SetTilemap(engine::Tilemap& newTilemap);

    /// From a point as it is seen before the board's middle to the world. What is higher lies further back,
    /// as the board does.
    vec3 GetPositionOnMap(float x, float y) const { return GetPositionOnMap(x, y, animalPositionOffsetZ, 0); }
    vec3 GetPositionOnMap(float x, float y, float zOffset, float verticalOffset) const;
    /// Nothing without a tilemap.
    std::optional<vec3> TryGetPositionOnMap(const AnimalPosition& place) const;

    /// Any free place. When all are taken, one of the animals that have arrived leaves. Nothing when all are
    /// still on their way: whoever asks then leaves the board at once.
    AnimalPosition* GetFreeAnimalPosition();
    std::span<AnimalPosition> AnimalPositions() { return animalPositions; }

    /// Those that the child has in the tray again leave.
    void RemoveAnimals(const std::function<bool(const Collection::AnimalData&)>& isOffered);
    void ClearAnimalPositions();
    /// Its animal goes back to the pool and is handed out; nothing when the place was free.
    virtual Animal* RemoveAnimal(AnimalPosition& place);

    /// An animal has arrived at its place.
    virtual void SpawnVfx(Animal& animal);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDestroy() override;
    /// The overlay lies over the rest.
    SceneObject* Darkened() override { return foreground.Get(); }

private:
    engine::ParticleSystem& GetFreeVfx(vec3 position, SceneObject* parent);

    Ref<engine::SortingGroup> sortingGroup;
    /// What stands before the animals. May be nothing.
    Ref<SceneObject> foreground;
    std::vector<AnimalPosition> animalPositions;
    float animalPositionOffsetZ = 0;
    Ref<engine::ParticleSystem> animalEnterPositionVfx;

    Ref<engine::Tilemap> tilemap;
    engine::Pool<engine::ParticleSystem> vfxPool{
        [](const engine::ParticleSystem& vfx) { return !vfx.IsPlaying(); }};
};

}
