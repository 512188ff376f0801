#include <fstream>
#include <thread>

#include "engine/files/Content.h"
#include "engine/objects/routines/Task.h"
#include "engine/Stage.h"

namespace engine {
namespace {

std::string calls;

/// Writes down its life, and makes something new as it goes.
class Guest : public Component {
public:
    std::string id;
    bool leavesSomething = false;

    void Fields(FieldVisitor& field) override {
        field("id", id);
        field("leavesSomething", leavesSomething);
    }
    Task<> TalkOn() {
        co_await Delay(0.1);
        calls += id + (IsAlive() ? ".alive " : ".gone ");
    }

protected:
    void OnWake() override {
        calls += id + ".wake ";
        EXPECT_TRUE(Scenes::ForNewObjects()->Roots().size() >= 2 || Object().name == "Late")
            << "all are in place";
    }
    void OnStart() override { calls += id + ".start "; }
    void OnUpdate() override { calls += id.empty() ? "ghost " : ""; }
    void OnDisable() override { calls += id + ".off "; }
    void OnDestroy() override {
        calls += id + ".destroy ";
        if (leavesSomething) SceneObject::Create("Late").Add<Guest>();
    }
};
const Registered<Guest> registered{"Guest"};

class ScenesTest : public Stage {
protected:
    ScenesTest() {
        calls.clear();
        std::filesystem::create_directories(folder);
    }
    ~ScenesTest() override { std::filesystem::remove_all(folder); }

    /// A scene's file outside the game's own content, and its name seen from there.
    std::string Write(const std::string& name, const std::string& children) const {
        std::ofstream(folder / (name + ".json")) << R"({ "children": [)" << children << "] }";
        return std::filesystem::relative(folder / name, AssetsFolder() / "scenes");
    }
    /// The file is read on another thread.
    static void RunUntil(const std::function<bool()>& hasCome) {
        for (int i = 0; i < 5000 && !hasCome(); ++i) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(hasCome());
    }
    static void Finish(const std::shared_ptr<SceneLoad>& load) {
        RunUntil([&] { return load->IsDone(); });
    }
    static std::string Taken() { return std::exchange(calls, ""); }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("scenes-" + std::to_string(getpid()));
};

TEST_F(ScenesTest, AllWakeInTheOrderOfTheFileBeforeTheFirstFrameAndTheOldSceneGoesWhole) {
    const std::string first = Write("first", R"(
        { "name": "A", "Guest": { "id": "a", "leavesSomething": true },
          "children": [{ "Guest": { "id": "inner" } }] },
        { "name": "B", "Guest": { "id": "b" } },
        { "name": "P", "persistent": true, "Guest": { "id": "p" } })");
    const std::string second = Write("second", R"({ "name": "C", "Guest": { "id": "c" } }, { "name": "D" })");
    const HandlerToken changed = Scenes::SceneChanged.Add(Forever, [] { calls += "changed "; });

    Finish(Scenes::Load(first));
    EXPECT_EQ(Taken(), "a.wake inner.wake b.wake p.wake changed a.start inner.start b.start p.start ");
    const Ref<Guest> b = Scenes::FindObject("B")->Get<Guest>();

    const auto load = Scenes::Load(second, false);
    RunUntil([&] { return load->Progress() >= 0.9f; });
    Taken();
    RunFrames(3);
    EXPECT_EQ(load->Progress(), 0.9f) << "the loaded scene waits";
    EXPECT_TRUE(b);

    b->TalkOn();
    load->AllowActivation(true);
    RunFrames(1);
    EXPECT_TRUE(load->IsDone());
    EXPECT_FALSE(b);
    EXPECT_EQ(Taken(), "a.off inner.off b.off a.destroy inner.destroy b.destroy c.wake changed c.start ");
    EXPECT_TRUE(Scenes::FindObject("P"));
    EXPECT_FALSE(Scenes::FindObject("Late"));

    RunFor(0.2);
    EXPECT_EQ(Taken(), "b.gone ")
        << "a task outlives the scene, and what was made in the last calls does not";
    Scenes::SceneChanged.Remove(changed);
}

TEST_F(ScenesTest, LoadingCompletesWhateverItsListenersDo) {
    const HandlerToken thrower =
        Scenes::SceneChanged.Add(Forever, [] { throw std::runtime_error("on purpose"); });
    const auto load = Scenes::Load("no such scene");
    bool isDone = false;
    load->OnDone.Add(Forever, [&] { isDone = true; });
    Finish(load);
    EXPECT_TRUE(isDone);
    Scenes::SceneChanged.Remove(thrower);
    EXPECT_TRUE(Frame::IsQuitting()) << "nobody could play there";
    EXPECT_EQ(Scenes::Failure(), "assets/scenes/no such scene.json: there is no such file");
}

TEST_F(ScenesTest, APersistentObjectThatWasHungIntoASceneCanBecomePersistentAgain) {
    root.SetPersistent();
    Finish(Scenes::Load(Write("first", R"({ "name": "A" }, { "name": "B" })")));
    root.SetParent(Scenes::FindObject("A"));
    root.SetParent(nullptr);
    root.SetPersistent();
    const Ref<SceneObject> kept = root;
    Finish(Scenes::Load(Write("second", R"({ "name": "C" }, { "name": "D" })")));
    EXPECT_TRUE(kept);
}

}
}
