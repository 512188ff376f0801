// A frame of the dollhouse on a full day: every room furnished, every animal at home, and a child who moves
// the picture about. The calls of the graphics device are left out.
#include <benchmark/benchmark.h>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Frame.h"
#include "engine/objects/routines/Tween.h"
#include "engine/objects/SceneObject.h"

namespace {

using namespace engine;

/// Two by three rooms with 15 pieces of furniture each. A piece is a group of four sprites and a drawer: a
/// group in it with two more, of which a mask shows a part. Every fourth piece swings. In each room live four
/// animals, each a group, and one of them sits in a piece, with its own group switched off.
struct House {
    static constexpr int Columns = 2;
    static constexpr int Rows = 3;
    static constexpr vec2 Room{8, 4.5f};
    static constexpr int PiecesOfARoom = 15;
    static constexpr int AnimalsOfARoom = 4;

    SceneObject& root = SceneObject::Create("House");
    SceneObject& eye = SceneObject::Create("Eye", &root);
    Camera& camera = eye.Add<Camera>();

    House() {
        for (int row = 0; row < Rows; ++row)
            for (int column = 0; column < Columns; ++column) AddRoom(vec2(column, row) * Room);
    }
    ~House() { root.DestroyNow(); }

    void Look(vec2 at, float halfHeight) {
        eye.SetPosition({at, -10});
        camera.size = halfHeight;
    }

private:
    static SpriteRenderer& AddSprite(SceneObject& parent, const char* sprite, vec2 place, int order) {
        SceneObject& object = SceneObject::Create("Part", &parent);
        object.SetLocalPosition({place, 0});
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = Asset<Sprite>::Load(sprite);
        renderer.order = order;
        return renderer;
    }

    static SceneObject& AddGroup(const char* name, SceneObject& parent, vec2 place, int order) {
        SceneObject& object = SceneObject::Create(name, &parent);
        object.SetLocalPosition({place, 0});
        object.Add<SortingGroup>().order = order;
        return object;
    }

    void AddRoom(vec2 corner) {
        SceneObject& room = SceneObject::Create("Room", &root);
        room.SetLocalPosition({corner, 0});
        auto& wall = room.Add<MeshRenderer>();
        wall.mesh = {.vertices = {{0, 0, 0}, {0, Room.y, 0}, {Room.x, Room.y, 0}, {Room.x, 0, 0}},
                     .uvs = {},
                     .triangles = {0, 1, 2, 0, 2, 3}};
        wall.order = -100;
        std::vector<SceneObject*> pieces;
        for (int i = 0; i < PiecesOfARoom; ++i) pieces.push_back(&AddPiece(room, i));
        for (int i = 0; i < AnimalsOfARoom; ++i) AddAnimal(room, i, i == 0 ? pieces[3] : nullptr);
    }

    static SceneObject& AddPiece(SceneObject& room, int number) {
        const vec2 place = (vec2(number % 5, number / 5) + 0.5f) / vec2(5, 3) * Room;
        SceneObject& piece = AddGroup("Piece", room, place, number);
        for (int part = 0; part < 4; ++part)
            AddSprite(piece, "hexgame/board/hole", {0.1f * static_cast<float>(part), 0}, part);
        SceneObject& drawer = AddGroup("Drawer", piece, {0, 0.2f}, 2);
        drawer.Add<SpriteMask>().sprite = Asset<Sprite>::Load("hexgame/board/hole");
        for (int part = 0; part < 2; ++part)
            AddSprite(drawer, "hexgame/particles/star", {0, 0.1f}, part).mask = MaskTest::VisibleInside;
        if (number % 4 == 0)
            Tween::MoveLocal(piece, piece.LocalPosition() + vec3(0, 0.1f, 0), 1,
                             {.repeat = Endless, .backAndForth = true});
        return piece;
    }

    static void AddAnimal(SceneObject& room, int number, SceneObject* seat) {
        constexpr const char* Species[] = {"pompkins", "tinklets", "berrinos", "hopsels"};
        constexpr const char* Movements[] = {"Idle_01", "WalkLeft", "Dance_02", "FoodEat"};
        SceneObject& object =
            AddGroup("Animal", seat ? *seat : room, seat ? vec2(0) : vec2(number * 2, 1), 50);
        if (seat) object.Get<SortingGroup>().SetEnabled(false);
        auto& animal = object.Add<SkeletonRenderer>();
        animal.rig = Asset<SkeletonData>::Load(std::string("animals/") + Species[number % 4]);
        animal.Animations().Play(Movements[number % 4], 0, true);
        animal.Animations().Play("Left", 1, true);
        animal.Animations().Play("Emotion_Happy", 2, true);
    }
};

void FrameOfTheHouse(benchmark::State& state) {
    House house;
    const bool isOneRoom = state.range(0) != 0;
    float time = 0;
    for (auto _ : state) {
        time += 1 / 60.0f;
        const vec2 middle =
            isOneRoom ? House::Room * 0.5f : House::Room * vec2(House::Columns, House::Rows) * 0.5f;
        house.Look(middle + vec2(std::sin(time), 0),
                   isOneRoom ? House::Room.y / 2 : House::Room.y * House::Rows / 2);
        Frame::Run(1 / 60.0);
    }
}
BENCHMARK(FrameOfTheHouse)->ArgName("one room")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}
