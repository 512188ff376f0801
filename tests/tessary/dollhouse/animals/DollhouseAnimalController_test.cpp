#include "tessary/dollhouse/animals/DollhouseAnimalController.h"

#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/kaps/DollhouseKap.h"
#include "tessary/dollhouse/rules/RoomModel.h"

using enum Tessary::Dollhouse::AnimalState;

namespace Tessary::Dollhouse {

/// Sets authored fields of a component that runs.
class FieldSetter : public engine::FieldVisitor {
public:
    FieldSetter(std::string name, int value) : name(std::move(name)), value(value) {}

private:
    void Visit(const char* field, const engine::FieldType&, void* place) override {
        if (field == name) *static_cast<int*>(place) = value;
    }
    std::string name;
    int value;
};

class AnimalsOfTheHouse : public HouseStage {
protected:
    DollhouseAnimal* Find(const std::string& key) const {
        for (DollhouseAnimal* animal : Animals())
            if (animal->AnimalKey() == key) return animal;
        return nullptr;
    }
    std::size_t KapCount() const { return house->Object().FindAllInChildren<DollhouseKap>().size(); }
    void SetMaximum(int count) {
        FieldSetter setter("maxAnimalsCount", count);
        animals->Fields(setter);
    }
};

TEST_F(AnimalsOfTheHouse, FillTheRoomsAtEveryVisit) {
    Enter(14);
    for (int visit = 0; visit < 5; ++visit) {
        for (const DollhouseAnimal* animal : Animals())
            EXPECT_FALSE(house->IsOnTheGround(animal->Position())) << "visit " << visit;
        RunFor(20);
        GoTo(Shared::Scene::TitleScreen);
        GoTo(Shared::Scene::Dollhouse);
        house = engine::Scenes::Find<DollhouseController>();
    }
}

/// Far beyond where animals walk by themselves.
TEST_F(AnimalsOfTheHouse, ComeBackFromWhereverTheyAreThrown) {
    Enter(10);
    float side = 1;
    for (DollhouseAnimal* animal : Animals()) {
        side = -side;
        animal->SetState(Idle);
        animal->Object().SetPosition({side * 9, -3, 0});
        animal->Velocity = {side * 12, 3, 0};
        animal->SetState(Thrown);
    }
    RunFor(2);
    std::vector<DollhouseAnimal*> lost = Animals();
    const auto isFarOut = [](const DollhouseAnimal* animal) { return std::abs(animal->Position().x) > 11; };
    EXPECT_GT(std::ranges::count_if(lost, isFarOut), 5);
    for (int second = 0; second < 40 && !lost.empty(); ++second) {
        RunFor(1);
        std::erase_if(lost, [&](const DollhouseAnimal* animal) { return !isFarOut(animal); });
    }
    EXPECT_THAT(lost, testing::IsEmpty());
}

TEST_F(AnimalsOfTheHouse, FindTheWaysFromWhereThereAreNone) {
    Enter(1);
    DollhouseAnimal& animal = *Animals().front();
    animal.SetState(Idle);
    animal.PickUp();
    animal.Object().SetPosition({18, -6, house->GetZFromY(-6)});
    animal.TargetPos = vec3(-4, -6, house->GetZFromY(-6));
    animal.SetState(WalkOnGround);
    RunUntil([&] { return animal.CurrentState() != WalkOnGround; }, 10);
    EXPECT_FALSE(house->GroundMesh().FindPath(animal.Position(), {-4, -6, house->GetZFromY(-6)}).empty());
}

TEST_F(AnimalsOfTheHouse, AKapBringsTheAnimalThatIsCalled) {
    Enter(4);
    const std::string key = Animals().front()->AnimalKey();
    animals->SpawnAnimalFromKap(key, {});
    EXPECT_TRUE(animals->IsSummoningAnimal());
    EXPECT_FALSE(house->IsTouchEnabled());
    RunFor(0.4);
    animals->SpawnAnimalFromKap(key, {});
    RunFrames(1);
    EXPECT_EQ(KapCount(), 1u) << "the second one replaces the first";

    RunUntil([this] { return !animals->IsSummoningAnimal(); }, 2);
    EXPECT_TRUE(house->IsTouchEnabled());
    EXPECT_EQ(Animals().size(), 4u);
    const DollhouseAnimal& animal = *Find(key);
    EXPECT_EQ(animal.CurrentState(), Spawn);
    EXPECT_TRUE(animal.TargetRoom);
    EXPECT_TRUE(animal.IsVisible());
    RunFor(4);
    EXPECT_EQ(KapCount(), 0u);
    EXPECT_NE(animal.CurrentState(), Spawn);
}

TEST_F(AnimalsOfTheHouse, ACalledAnimalKeepsOffTheEggs) {
    Enter(2);
    const vec3 camera = house->CameraController().Object().Position();
    const std::string key = Animals().front()->AnimalKey();
    animals->SpawnAnimalFromKap(key, vec2(-3, 1));
    RunUntil([this] { return !animals->IsSummoningAnimal(); }, 2);
    EXPECT_FALSE(Find(key)->TargetRoom);
    EXPECT_GE(std::abs(Find(key)->Position().x + 1), 2 - 1e-3f);
    EXPECT_EQ(house->CameraController().Object().Position(), camera);
}

TEST_F(AnimalsOfTheHouse, WhenThereAreTooManyTheOneThatIsCalledStays) {
    Enter(6);
    SetMaximum(5);
    const std::string oldest = Animals().front()->AnimalKey();
    animals->SpawnAnimalFromKap(oldest, {});
    EXPECT_EQ(Animals().size(), 5u);
    RunFor(4);
    EXPECT_TRUE(Find(oldest));
}

TEST_F(AnimalsOfTheHouse, AnAnimalThatHatchesAgainReplacesItself) {
    Enter(3);
    const std::string key = Animals().front()->AnimalKey();
    std::vector<std::string> hatched;
    animals->OnAnimalHatched.Add(engine::Forever,
                                 [&](DollhouseAnimal& animal) { hatched.push_back(animal.AnimalKey()); });
    Collection::UnhatchedAnimalsData::AddUnhatchedAnimal(key);
    animals->SpawnNewAnimalOnGround(key, {-2, -6, 0});
    EXPECT_EQ(Animals().size(), 3u);
    EXPECT_THAT(hatched, testing::ElementsAre(key));
    EXPECT_FALSE(Collection::UnhatchedAnimalsData::IsAnimalUnhatched(key));
    EXPECT_TRUE(house->IsOnTheGround(Find(key)->Position()));
}

TEST_F(AnimalsOfTheHouse, MakeRoomForEggs) {
    Enter(10);
    for (DollhouseAnimal* animal : Animals()) {
        animal->SetState(Idle);
        animal->PickUp();
        animal->Object().SetPosition({-2, -6, house->GetZFromY(-6)});
    }
    house->SetProhibitedBounds(engine::Rectangle{{-4, -7}, {4, 2}});
    animals->MakeRoomForEggs();
    int outside = 0;
    for (const DollhouseAnimal* animal : Animals()) {
        outside += house->IsOnTheGround(animal->Position());
        EXPECT_FALSE(house->IsInsideProhibitedBounds(vec2(animal->Position())));
    }
    EXPECT_EQ(outside, 3);
}

}
