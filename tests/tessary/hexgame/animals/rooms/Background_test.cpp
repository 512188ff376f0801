#include "tessary/hexgame/animals/rooms/Background.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Tilemap.h"
#include "engine/physics/Collider2D.h"
#include "tessary/collection/animals/AnimalWaterMask.h"
#include "tessary/hexgame/animals/AnimalStage.h"
#include "tessary/hexgame/animals/rooms/RoomThemeData.h"
#include "tessary/hexgame/camera/HexGameCameraController.h"
#include "tessary/shared/animation/motion/Toy.h"

namespace Tessary::HexGame {

class Rooms : public AnimalStage {
protected:
    void FillPlaces() {
        for (std::size_t i = 0; i < room->AnimalPositions().size(); ++i) SendToRest(Place());
    }
    int OccupiedCount() const {
        return static_cast<int>(std::ranges::count_if(room->AnimalPositions(), &AnimalPosition::IsOccupied));
    }
};

TEST_F(Rooms, AnArrivingAnimalTakesThePlaceOfOneThatRests) {
    EnterRoom("gothic-room");
    FillPlaces();
    const int places = OccupiedCount();
    EXPECT_EQ(room->GetFreeAnimalPosition(), nullptr) << "all are still on their way";
    RunFor(3);
    EXPECT_EQ(arrivals, places);

    AnimalPosition* const freed = room->GetFreeAnimalPosition();
    ASSERT_TRUE(freed);
    EXPECT_FALSE(freed->IsOccupied());
    EXPECT_EQ(OccupiedCount(), places - 1);
    room->ClearAnimalPositions();
    EXPECT_EQ(OccupiedCount(), 0);
    EXPECT_EQ(animals->TryGetAnimal(WithColors(1)->FullKey()), nullptr);
}

TEST_F(Rooms, AnAnimalWithoutAPlaceLeavesAtOnce) {
    EnterRoom("gothic-room");
    FillPlaces();
    Animal& late = Place(WithColors(2));
    SendToRest(late);
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(late.Object().IsActive());
    EXPECT_EQ(&Place(WithColors(7)), &late);
}

TEST_F(Rooms, WhoeverLeavesTheSeaIsDryAndCanBeUsedAgain) {
    EnterRoom("beach");
    Animal& animal = Place();
    SendToRest(animal);
    EXPECT_EQ(animal.SkeletonAnimation().mask, engine::MaskTest::None);
    RunFor(3);
    EXPECT_EQ(animal.SkeletonAnimation().mask, engine::MaskTest::VisibleOutside);
    auto* const water = animal.Object().FindInChildren<Collection::AnimalWaterMask>();
    ASSERT_TRUE(water);

    room->ClearAnimalPositions();
    EXPECT_EQ(animals->TryGetAnimal(WithColors(1)->FullKey()), nullptr);
    animals->ReactToGameOver(true);
    EXPECT_EQ(&Place(), &animal);
    EXPECT_EQ(animal.SkeletonAnimation().mask, engine::MaskTest::None);
    EXPECT_EQ(animal.Object().FindInChildren<Collection::AnimalWaterMask>(true), nullptr);
    SendToRest(animal);
    RunFor(3);
    EXPECT_EQ(animal.Object().FindInChildren<Collection::AnimalWaterMask>(), water);
}

/// Beside the tiles, on every screen.
TEST_F(Rooms, HaveEnoughPlacesInSight) {
    constexpr int FEWEST_PLACES = 8;
    constexpr float BESIDE_THE_TILES = 0.5f;
    SceneObject& eye = SceneObject::Create("Eye");
    eye.SetPosition({0, 0, -16.24f});
    auto& camera = eye.Add<engine::Camera>();
    camera.isOrthographic = false;
    board->Tilemap().Object().Parent()->SetPosition({0, -0.35f, 0});
    for (const char* name : {"color-room", "beach", "gothic-room"}) {
        SCOPED_TRACE(name);
        const auto theme = Asset<RoomThemeData>::Load("hexgame/themes/" + std::string(name));
        EXPECT_EQ(&theme->BackgroundPrefab().Object(),
                  &engine::Templates::Load("hexgame/rooms/" + std::string(name)));
        EnterRoom(name);
        EXPECT_GE(room->AnimalPositions().size(), FEWEST_PLACES);
        EXPECT_TRUE(std::ranges::any_of(room->AnimalPositions(), &AnimalPosition::ShouldUpdatePos));
        for (const engine::ivec2 size : {engine::ivec2(1024, 768), {1280, 720}, {2520, 1080}}) {
            engine::Window::Resize(size);
            camera.fieldOfView = std::clamp(25 * 16 / 9.0f / camera.Aspect(), 25.0f, 34.0f);
            for (const AnimalPosition& place : room->AnimalPositions()) {
                const vec3 position = *room->TryGetPositionOnMap(place);
                EXPECT_TRUE(engine::Screen::SafeArea().Contains(vec2(camera.WorldToScreen(position))));
                for (const ivec3 cell : board->TilemapLoader().OnBeforeLoad())
                    EXPECT_GT(glm::distance(position, board->GetCellWorldPosition(cell)), BESIDE_THE_TILES);
            }
        }
    }
}

TEST_F(Rooms, WithoutABoardNoPlaceLiesAnywhere) {
    auto& lonely = engine::Instantiate(engine::Templates::Load("hexgame/rooms/beach")).Get<Background>();
    EXPECT_EQ(lonely.TryGetPositionOnMap(lonely.AnimalPositions()[1]), std::nullopt);
}

TEST_F(Rooms, HaveThingsThatAFingerFindsAndNobodyFallsOff) {
    /// Nine millimetres on a phone of six inches.
    constexpr float Smallest = 1.04f;
    for (const char* name : {"beach", "color-room", "gothic-room"}) {
        EnterRoom(name);
        FillPlaces();
        RunFor(3);
        std::vector<vec3> places;
        for (AnimalPosition& place : room->AnimalPositions()) places.push_back(place.GetWorldPos());

        const auto toys = room->Object().FindAllInChildren<Shared::Toy>();
        EXPECT_GT(toys.size(), 9u);
        std::vector<vec3> sizes;
        for (Shared::Toy* toy : toys) {
            sizes.push_back(toy->Object().LocalScale());
            const engine::Bounds area = toy->Object().Get<engine::Collider2D>().WorldBounds();
            EXPECT_GE(std::min(area.Size().x, area.Size().y), Smallest) << toy->Object().Path();
            toy->OnClickStart({});
        }
        for (int frame = 0; frame < 40; ++frame) {
            RunFrames(1);
            for (std::size_t i = 0; i < places.size(); ++i)
                EXPECT_LT(glm::distance(room->AnimalPositions()[i].GetWorldPos(), places[i]), 0.15f) << name;
        }
        for (std::size_t i = 0; i < toys.size(); ++i)
            EXPECT_EQ(toys[i]->Object().LocalScale(), sizes[i]) << toys[i]->Object().Path();
        room->ClearAnimalPositions();
    }
}

}
