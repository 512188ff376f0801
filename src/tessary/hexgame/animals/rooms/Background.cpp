#include "tessary/hexgame/animals/rooms/Background.h"

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/Tilemap.h"
#include "engine/time/Random.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/animals/Animal.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<Background> registered{"Background"};
}

void Background::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroup", sortingGroup);
    field("foreground", foreground);
    field("animalPositions", animalPositions);
    field("animalPositionOffsetZ", animalPositionOffsetZ);
    field("animalEnterPositionVfx", animalEnterPositionVfx);
}

void Background::OnWake() {
    for (AnimalPosition& place : animalPositions) place.Init(*this);
    sortingGroup->order = SortingOrderHelper::GetBackgroundOrder();
}

void Background::OnDestroy() {
    // They know the places, which go with the background.
    for (AnimalPosition& place : animalPositions) place.RemoveAnimal();
}

// --- where things lie --------------------------------------------------------------------------------------

void Background::SetTilemap(engine::Tilemap& newTilemap) {
    tilemap = newTilemap;
}

vec3 Background::GetPositionOnMap(float x, float y, float zOffset, float verticalOffset) const {
    constexpr engine::ivec3 FAR_CELL{0, 10, 0};
    const vec3 far = tilemap->CellToWorld(FAR_CELL);
    const float slope = far.y / far.z;
    return {x, y + verticalOffset + tilemap->Object().Parent()->Position().y, y / slope + zOffset};
}

std::optional<vec3> Background::TryGetPositionOnMap(const AnimalPosition& place) const {
    if (!tilemap) return {};
    return place.GetWorldPos();
}

// --- who rests where ---------------------------------------------------------------------------------------

AnimalPosition* Background::GetFreeAnimalPosition() {
    std::vector<AnimalPosition*> places;
    for (AnimalPosition& place : animalPositions) places.push_back(&place);
    engine::Random::Shuffle(places);

    const auto free = std::ranges::find_if_not(places, &AnimalPosition::IsOccupied);
    if (free != places.end()) return *free;

    const auto resting = std::ranges::find_if_not(places, &AnimalPosition::IsBeingOccupied);
    if (resting == places.end()) return nullptr;
    RemoveAnimal(**resting);
    return *resting;
}

Animal* Background::RemoveAnimal(AnimalPosition& place) {
    Animal* const animal = place.RemoveAnimal();
    if (animal) animal->ReturnToPool();
    return animal;
}

void Background::RemoveAnimals(const std::function<bool(const Collection::AnimalData&)>& isOffered) {
    for (AnimalPosition& place : animalPositions) {
        const auto* animalData = place.TryGetOccupyingAnimalData();
        if (animalData && isOffered(*animalData)) RemoveAnimal(place);
    }
}

void Background::ClearAnimalPositions() {
    for (AnimalPosition& place : animalPositions) RemoveAnimal(place);
}

// --- arrivals ----------------------------------------------------------------------------------------------

void Background::SpawnVfx(Animal& animal) {
    if (!animalEnterPositionVfx) return;
    constexpr float BEFORE_THE_ANIMAL = 0.001f;
    engine::ParticleSystem& vfx =
        GetFreeVfx(animal.Object().Position() - vec3(0, 0, BEFORE_THE_ANIMAL), animal.Object().Parent());
    auto* group = vfx.Object().Find<engine::SortingGroup>();
    if (!group) group = &vfx.Object().Add<engine::SortingGroup>();
    group->order = animal.GetSortingOrder();
    animal.ShareLight(vfx.Object());
    vfx.Play();
}

engine::ParticleSystem& Background::GetFreeVfx(vec3 position, SceneObject* parent) {
    return vfxPool.Take(*animalEnterPositionVfx, parent, engine::Pose{position});
}

}
