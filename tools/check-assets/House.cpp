#include "House.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <set>

#include "engine/animation/SkeletonData.h"
#include "engine/objects/authored/SceneFile.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider2D.h"
#include "tessary/collection/AnimalDataManager.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/DollhouseController.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/dollhouse/items/pool/DollhousePoolSeat.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"
#include "tessary/dollhouse/rooms/layout/DollhouseRoomOutline.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"

using engine::SceneObject;
using Tessary::Shared::AnimalAnimationsData;
using namespace Tessary::Dollhouse;

namespace {

class HouseCheck {
public:
    std::vector<std::string> faults;

    void Scene() {
        engine::SceneFile file("scenes/Dollhouse");
        while (!file.BuildSome(1)) {
        }
        for (SceneObject* root : file.TakeRoots())
            if (auto* house = root->Find<DollhouseController>()) {
                Depths(*house);
                Ways(*house);
                WaysAtTheSides(*house);
                WaysAroundThePool(*house);
                Floors(*house);
                for (const DollhouseFloor& floor : house->Floors())
                    for (const DollhouseFloorRoom& place : floor.rooms) Room(*place.room);
                Expect(isOpenToNewPlayers, "no room is open from the start");
                for (const std::string place : {"Garden", "House", "PoolArea/Pool/Basin"}) {
                    const SceneObject* things = house->Object().Child(place);
                    Expect(things, "there is no " + place);
                    if (things) Answers(*things);
                }
                for (auto* item : house->Object().FindAllInChildren<DollhouseItemBase>(true)) {
                    TaggedTrigger(item->Object(), "HubItem");
                    const bool isWater = dynamic_cast<DollhousePoolSeat*>(item);
                    Expect(isWater || item->CanClick(), item->Object().Path() + " does not answer a tap");
                }
            }
    }

    void AnimalTemplate() {
        const SceneObject& animal = engine::Templates::Load("dollhouse/animal");
        Expect(animal.tag == "Animal", "animals need the tag \"Animal\"");
        const auto* body = animal.Find<engine::Collider2D>();
        Expect(body && !body->isTrigger && body->canMove, "animals need a solid collider that can move");
    }

    void Animations() {
        const auto data = engine::Asset<AnimalAnimationsData>::Load("animation/animals");
        const auto& names = engine::NamesOf<Tessary::Shared::AnimalAnim>();
        for (const char* species : {"pompkins", "tinklets", "berrinos", "hopsels"}) {
            const auto body = engine::Asset<Tessary::Collection::AnimalSkeletonData>::Load(
                "collection/" + std::string(species));
            const engine::SkeletonData& rig = *body->SkeletonDataAsset();
            for (const auto& [value, name] : names.members) {
                const auto* listed = data->FindAnimation(static_cast<Tessary::Shared::AnimalAnim>(value));
                Expect(listed && rig.FindAnimation(listed->SkeletonName()),
                       std::string(species) + " can't do " + std::string(name));
            }
            for (const std::string& bone : {body->LeftPawBone(), body->HeadTopBone(), body->VfxHeadBone()})
                Expect(rig.FindBone(bone) >= 0, std::string(species) + " have no bone \"" + bone + "\"");
        }
    }

private:
    void Expect(bool isRight, const std::string& otherwise) {
        if (!isRight) faults.push_back("dollhouse: " + otherwise);
    }

    void Depths(const HouseModel& house) {
        Expect(house.AnimalDefaultZPos() == 0, "defaultAnimalZPos must be 0: thrown animals land only there");
        Expect(house.AnimalHouseZPos() >= 0, "animalZPosInHouse must not lie before the house");
        Expect(house.GetZFromY(-100) < 0, "the ground must come nearer as it goes down");
    }

    void Ways(const HouseModel& house) {
        constexpr float REACH = 30;
        constexpr float ABOUT = 0.3f;
        for (const float x : {-REACH, 0.0f, REACH})
            for (const float y : {-REACH, 0.0f}) {
                const auto point = house.GroundMesh().Nearest({x, y, house.GetZFromY(y)}, 2 * REACH);
                Expect(point && std::abs(point->z - house.GetZFromY(point->y)) < ABOUT,
                       "the ways over the ground must lie on its slope");
            }
    }

    /// Thrown animals land anywhere in the camera's world, and have to walk on from there.
    void WaysAtTheSides(const House& house) {
        constexpr float FAR_OUT = 1000;
        constexpr float HALF_AN_ANIMAL = 0.5f;
        constexpr float ABOUT = 0.3f;
        for (const float x : {-FAR_OUT, FAR_OUT}) {
            engine::vec3 side = house.CameraController().GetClampedPosInBounds(
                {x, 0, 0}, engine::vec2(HALF_AN_ANIMAL), engine::vec2(0));
            const float far = house.GetYPosOnGround({0, 0, 0});
            const float near = house.GetYPosOnGround({0, 0, -FAR_OUT});
            side.y = (far + near) / 2;
            side.z = house.GetZFromY(side.y);
            Expect(house.GroundMesh().Nearest(side, ABOUT).has_value(),
                   "the ways over the ground must be as wide as the xBounds of the camera");
        }
    }

    void WaysAroundThePool(const DollhouseController& house) {
        constexpr float FAR_OUT = 3;
        constexpr float BESIDE = 0.1f;
        const SceneObject* pool = house.Object().Child("PoolArea/Pool/Basin/Water");
        Expect(pool, "the pool needs its water");
        if (!pool) return;
        const engine::Bounds water = pool->Get<engine::Collider2D>().WorldBounds();
        const float y = water.Centre().y;
        const float z = house.GetZFromY(y);
        for (const float x : {water.min.x, water.Centre().x, water.max.x}) {
            const auto way = house.GroundMesh().Nearest({x, y, z}, FAR_OUT);
            Expect(way && std::hypot(way->x - x, way->z - z) > BESIDE,
                   "the ways over the ground must lead around the pool");
        }
    }

    void Floors(const HouseModel& house) {
        Expect(house.Floors().size() >= 2, "doors lead to other floors: there must be two");
        Expect(!house.IsOnTheGround({0, house.Floors().front().bottomPos, 0}),
               "the ground must end below the lowest floor");
        constexpr float NOWHERE = -std::numeric_limits<float>::infinity();
        float below = NOWHERE;
        for (const DollhouseFloor& floor : house.Floors()) {
            Expect(floor.bottomPos > below, "floors must be listed from the lowest up");
            below = floor.bottomPos;
            float end = NOWHERE;
            for (const DollhouseFloorRoom& place : floor.rooms) {
                const engine::vec2 bounds = place.room->GetBounds();
                Expect(bounds.x < bounds.y && end < bounds.x,
                       Name(*place.room) + " must lie right of the room before it");
                end = bounds.y;
            }
        }
    }

    void Room(const RoomModel& model) {
        const auto& room = static_cast<const DollhouseRoom&>(model);
        TaggedTrigger(room.Object(), "Room");
        const auto items = room.Object().FindAllInChildren<DollhouseItemBase>(true);
        const auto doors = std::ranges::count_if(items, &DollhouseItemBase::IsDoor);
        Expect(doors == 1, Name(room) + " needs one door");
        Expect(std::ranges::ssize(items) > doors, Name(room) + " has nothing that animals can use");
        Expect(room.Object().FindInChildren<ClickableBackgroundItemBase>(true),
               Name(room) + " has nothing that answers a tap");
        for (const SceneObject* part : room.Object().Children())
            if (part->name == "Things") Answers(*part);
        Outline(*room.Object().Find<DollhouseRoomOutline>());
        Expect(room.TargetAnimalCount() > 0, Name(room) + " has space for no animal");
        Expect(types.insert(room.RoomType()).second, Name(room) + " is there twice");
        const auto& root = engine::Templates::Load("frame/game-root");
        const auto& locks = *root.FindInChildren<Tessary::Rooms::RoomUnlockController>(true);
        const auto* lock = locks.TryGetRoomUnlockSettings(room.RoomType());
        Expect(lock, Name(room) + " never opens: frame/game-root does not list it");
        Expect(!lock || lock->AnimalCountToUnlock() > 0,
               Name(room) + " must need an animal more than the rooms before it");
        isOpenToNewPlayers |= lock && lock->IsUnlockedByDefault();
    }

    /// Whatever looks like a toy is one.
    void Answers(const SceneObject& things) {
        for (const SceneObject* thing : things.Children())
            Expect(thing->tag == "Scenery" || thing->FindInChildren<ClickableBackgroundItemBase>(true),
                   thing->Path() + " neither answers a tap nor has the tag \"Scenery\"");
    }

    /// It is authored, since it is asked for before anything has woken.
    void Outline(const DollhouseRoomOutline& outline) {
        const auto path = outline.PolygonCollider().Path();
        const bool isComplete = std::ranges::all_of(outline.Points(), [&](const engine::vec3 point) {
            return std::ranges::find(path, engine::vec2(point)) != path.end();
        });
        Expect(isComplete, outline.Object().name + ": its collider is not the outline of its walls");
    }

    void TaggedTrigger(const SceneObject& object, const std::string& tag) {
        const auto* area = object.Find<engine::Collider2D>();
        Expect(object.tag == tag && area && area->isTrigger,
               object.name + " needs a trigger collider on its own object, and the tag \"" + tag + "\"");
    }

    static std::string Name(const RoomModel& room) {
        return "the " + std::string(engine::NameOf(room.RoomType()));
    }

    std::set<Tessary::DollhouseRoomType> types;
    bool isOpenToNewPlayers = false;
};

}

std::vector<std::string> CheckHouse() {
    HouseCheck check;
    check.Scene();
    check.AnimalTemplate();
    check.Animations();
    return check.faults;
}
