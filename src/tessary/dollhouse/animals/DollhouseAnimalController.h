#pragma once
#include <map>

#include "tessary/collection/AnimalData.h"
#include "tessary/dollhouse/animals/OtherAnimals.h"

namespace Tessary::Dollhouse {

class DollhouseKap;
class House;
class RoomModel;

/// All animals of the house, which live below its object: who is there when the child comes in, and how
/// others join them. When there are too many, the oldest one that nobody sees leaves.
class DollhouseAnimalController : public Component, public OtherAnimals {
public:
    /// A hatched animal has been put on the ground.
    Event<DollhouseAnimal&> OnAnimalHatched;

    /// Spread anew over the open rooms, and over the ground when these are full.
    void LoadAnimals();
    /// Those that wait in their eggs.
    static Collection::AnimalDataList GetUnhatchedAnimalData();

    /// A kap brings it, wherever it was before: into a room with space, or else onto the ground. With eggs on
    /// the ground, it comes down beside them and the camera stays.
    void SpawnAnimalFromKap(const std::string& animalKey, std::optional<vec2> eggsX);
    /// Until it can be seen.
    bool IsSummoningAnimal() const;
    void SpawnNewAnimalOnGround(const std::string& animalKey, vec3 position);

    /// Before eggs hatch: most animals go inside, the others out of the way.
    void MakeRoomForEggs();
    /// Those that stand or walk.
    void TrySetHappyState();

    const DollhouseAnimal* TryGetNeighbour(const DollhouseAnimal& animal) const override;
    AnimalVfxPool& VfxPool() const override { return *animalVfxPool; }

    void Fields(engine::FieldVisitor& field) override;

private:
    /// Without a room or a place it falls into the picture.
    DollhouseAnimal& SpawnAnimal(const Asset<Collection::AnimalData>& data, RoomModel* room,
                                 std::optional<vec3> place = {});
    /// Nothing when it does not live here.
    DollhouseAnimal* TryGetAnimal(const std::string& animalKey) const;
    void Remove(DollhouseAnimal& animal);
    /// One at most, and not the one that has just come.
    void TryRemoveOldestAnimal(const DollhouseAnimal& newcomer);

    int CountAnimalsIn(const RoomModel& room) const;
    /// The first that has space for one more, nothing when all are full.
    RoomModel* TryGetRandomRoomToSpawnAnimalIn(bool randomizeRoomOrder) const;
    vec3 GetLandingOnGround(std::optional<vec2> eggsX) const;
    void TryToPlaceSomeAnimalsInsideDollhouse();
    void AdjustAnimalPositionsOnGround();

    Ref<House> dollhouseController;
    Ref<DollhouseAnimal> animalPrefab;
    Ref<DollhouseKap> kapPrefab;
    Ref<AnimalVfxPool> animalVfxPool;
    int maxAnimalsCount = 24;
    /// Where called animals land outside.
    float groundSpawnTopPos = 0;

    /// From the oldest to the newest.
    std::vector<Ref<DollhouseAnimal>> animals;
    /// On their way, by the animal's key.
    std::map<std::string, Ref<DollhouseKap>> summonedAnimalKaps;
};

}
