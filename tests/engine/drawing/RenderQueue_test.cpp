#include "engine/drawing/RenderQueue.h"

#include <gmock/gmock.h>

#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/Stage.h"

namespace engine {
namespace {

using testing::ElementsAre;

class RenderQueueTest : public Stage {
protected:
    RenderQueueTest() {
        SceneObject& eye = SceneObject::Create("Eye");
        eye.SetPosition({0, 0, -10});
        camera = &eye.Add<Camera>();
    }

    /// A square that is known by its name.
    SpriteRenderer& Add(const char* name, int order, float z = 0, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent);
        object.SetPosition({0, 0, z});
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = Sprite::FromTexture(Texture::Missing());
        renderer.order = order;
        names.push_back(name);
        renderer.SetColor({static_cast<float>(names.size()) / 255, 0, 0, 1});
        return renderer;
    }

    SceneObject& AddGroup(int order, float z = 0, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("Group", parent);
        object.SetPosition({0, 0, z});
        object.Add<SortingGroup>().order = order;
        return object;
    }

    /// From the back to the front.
    std::vector<std::string> Drawn() {
        DrawList list;
        RenderQueue::Fill(*camera, list);
        std::vector<std::string> drawn;
        for (std::size_t i = 0; i < list.Vertices().size(); i += 4)
            drawn.push_back(names[(list.Vertices()[i].color & 0xff) - 1]);
        return drawn;
    }

    Camera* camera = nullptr;
    std::vector<std::string> names;
};

TEST_F(RenderQueueTest, SortsByOrderThenByDistanceToAThousandth) {
    Add("front", 1, 5);
    Add("near", 0, -0.001f);
    Add("far", 0, 0);
    Add("back", -1, -5);
    EXPECT_THAT(Drawn(), ElementsAre("back", "far", "near", "front"));

    // The other way round for who looks from behind.
    camera->Object().SetPosition({0, 0, 10});
    camera->Object().SetLocalAngles({0, 180, 0});
    EXPECT_THAT(Drawn(), ElementsAre("back", "near", "far", "front"));
}

TEST_F(RenderQueueTest, AGroupIsOneUnitWhateverItsPartsSay) {
    SceneObject& group = AddGroup(1);
    Add("part 100", 100, 0, &group);
    Add("part -100", -100, 0, &group);
    Add("below", 0);
    Add("above", 2);
    SceneObject& nested = AddGroup(-200, 0, &group);
    Add("nested", 500, 0, &nested);
    EXPECT_THAT(Drawn(), ElementsAre("below", "nested", "part -100", "part 100", "above"));

    nested.Get<SortingGroup>().SetEnabled(false);
    EXPECT_THAT(Drawn(), ElementsAre("below", "part -100", "part 100", "nested", "above"));

    nested.Get<SortingGroup>().SetEnabled(true);
    nested.Get<SortingGroup>().isAtRoot = true;
    EXPECT_THAT(Drawn(), ElementsAre("nested", "below", "part -100", "part 100", "above"));
}

TEST_F(RenderQueueTest, FollowsWhatMovesIntoAnotherGroup) {
    SceneObject& low = AddGroup(0);
    SceneObject& high = AddGroup(2);
    SpriteRenderer& moving = Add("moving", 0, 0, &low);
    Add("middle", 1);
    EXPECT_THAT(Drawn(), ElementsAre("moving", "middle"));
    moving.Object().SetParent(&high);
    EXPECT_THAT(Drawn(), ElementsAre("middle", "moving"));
}

TEST_F(RenderQueueTest, LeavesOutWhatIsHiddenDoomedOrDrawnByOthers) {
    Add("layer", 0).Object().SetLayer("UI");
    Add("doomed", 0).Object().Destroy();
    Add("off", 0).SetEnabled(false);
    SceneObject& canvas = SceneObject::Create("Canvas");
    Add("in a canvas", 0, 0, &AddGroup(0, 0, &canvas));
    Add("seen", 0);
    RenderQueue::Exclude(canvas);
    camera->layers = ~SceneObject::LayerBit("UI");
    EXPECT_THAT(Drawn(), ElementsAre("seen"));
    RenderQueue::Include(canvas);
}

/// Whatever happens between two frames, the order is the one that everything had if it were worked out anew.
TEST_F(RenderQueueTest, KeepsItsOrderWhileEverythingChanges) {
    std::vector<SceneObject*> groups;
    for (int i = 0; i < 8; ++i)
        groups.push_back(
            &AddGroup(Random::Int(-3, 4), Random::Float(-1, 1), i < 4 ? nullptr : groups.at(i - 4)));
    std::vector<SpriteRenderer*> sprites;
    for (int i = 0; i < 60; ++i)
        sprites.push_back(&Add("sprite", Random::Int(-3, 4), Random::Float(-1, 1), Random::Pick(groups)));

    const auto drawn = [&] {
        DrawList list;
        RenderQueue::Fill(*camera, list);
        std::vector<std::uint32_t> colors;
        for (const Vertex& vertex : list.Vertices()) colors.push_back(vertex.color);
        return colors;
    };
    const std::vector<std::function<void()>> changes{
        [&] { Random::Pick(sprites)->order = Random::Int(-3, 4); },
        [&] { Random::Pick(sprites)->Object().SetPosition({0, 0, Random::Float(-1, 1)}); },
        [&] { Random::Pick(sprites)->Object().SetParent(Random::Pick(groups)); },
        [&] { Random::Pick(sprites)->Object().SetActive(Random::Chance(0.7f)); },
        [&] { Random::Pick(groups)->Get<SortingGroup>().order = Random::Int(-3, 4); },
        [&] { Random::Pick(groups)->Get<SortingGroup>().SetEnabled(Random::Chance(0.7f)); },
        [&] { Random::Pick(groups)->Get<SortingGroup>().isAtRoot = Random::Chance(0.3f); },
        [&] { Random::Pick(groups)->SetPosition({0, 0, Random::Float(-1, 1)}); },
    };
    for (int frame = 0; frame < 500; ++frame) {
        for (int i = Random::Int(0, 4); i > 0; --i) Random::Pick(changes)();
        const auto kept = drawn();
        camera->Object().SetLocalAngles({0, 180, 0});
        RenderQueue::Exclude(root);
        drawn();
        camera->Object().SetLocalAngles({0, 0, 0});
        RenderQueue::Include(root);
        ASSERT_EQ(kept, drawn()) << "frame " << frame;
    }
}

TEST_F(RenderQueueTest, EqualStatesShareABatch) {
    const auto material = Material::WithShader("Overlay");
    for (int i = 0; i < 6; ++i) Add("sprite", i).material = i < 3 ? nullptr : material;
    Add("own", 6).material = material;
    const PropertyId color("_Color");
    Add("own", 7).properties.Set(color, Color{1, 0, 0, 1});
    Add("the same", 8).properties.Set(color, Color{1, 0, 0, 1});

    DrawList list;
    RenderQueue::Fill(*camera, list);
    EXPECT_EQ(list.Batches().size(), 3u);
}

}
}
