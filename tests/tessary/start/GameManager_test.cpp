#include "tessary/start/GameManager.h"

#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/objects/KeyList.h"
#include "tessary/shared/objects/Yielder.h"

using engine::Component;
using engine::SceneObject;
using namespace Tessary::Shared;

namespace Tessary::Start {

namespace {

class Waiting : public Component {};
class Toast : public Singleton<Toast> {};
class Wrapper : public MonoSingleton<Wrapper> {};

}

class GameManagers : public engine::Stage {};

TEST_F(GameManagers, DelaysCallBackAtOnceLaterOrNeverOnceTheCallerIsOff) {
    auto& caller = root.Add<Waiting>();
    std::string called;
    const auto note = [&](char what) { return Action(engine::Forever, [&called, what] { called += what; }); };

    caller.Run(Yielder::Delay(0, note('a')));
    caller.Run(Yielder::Delay(-1, note('b')));
    EXPECT_EQ(called, "ab");

    caller.Run(Yielder::WaitOneFrame(note('c')));
    caller.Run(Yielder::Delay(0.5f, note('d')));
    EXPECT_EQ(called, "ab");
    RunFrames(1);
    EXPECT_EQ(called, "abc");
    RunFor(0.5);
    EXPECT_EQ(called, "abcd");

    caller.Run(Yielder::Delay(0.5f, note('e')));
    root.SetActive(false);
    RunFor(1);
    EXPECT_EQ(called, "abcd");
}

TEST_F(GameManagers, ASecondOneLeavesTheFirstAndTheSavedDataAlone) {
    Quillory::SavedData::Init(false);
    engine::Instantiate(engine::Templates::Load("frame/game-root"));
    EXPECT_TRUE(GameManager::FirstLaunch);
    const Ref<GameManager> first = GameManager::Instance;
    RunFrames(1);

    Quillory::SavedData::SetInt("SaveDataVersion", 4);
    SceneObject& second = SceneObject::Create("Second");
    const Ref<GameManager> copy = second.Add<GameManager>();
    EXPECT_EQ(GameManager::Instance, first);
    EXPECT_EQ(Quillory::SavedData::GetInt("SaveDataVersion", 0), 4);
    RunFrames(1);
    EXPECT_FALSE(copy);
    EXPECT_TRUE(GameManager::CoinsController());
}

TEST_F(GameManagers, OneSingletonStaysAndTheNextTakesItsPlaceOnlyOnceItHasGone) {
    const Ref<Toast> first = SceneObject::Create("First").Add<Toast>();
    const Ref<Toast> second = SceneObject::Create("Second").Add<Toast>();
    RunFrames(1);
    EXPECT_EQ(Toast::Instance, first);
    EXPECT_FALSE(second);
    first->Object().DestroyNow();
    EXPECT_FALSE(Toast::Instance);
    const Ref<Toast> third = SceneObject::Create("Third").Add<Toast>();
    EXPECT_EQ(Toast::Instance, third);
}

TEST_F(GameManagers, AMonoSingletonIsMadeWhenAskedForButNotAgainAfterItsEnd) {
    const Ref<Wrapper> made = Wrapper::Instance();
    ASSERT_TRUE(made);
    EXPECT_EQ(made->Object().name, "Wrapper");
    EXPECT_EQ(Wrapper::Instance(), made);
    made->Object().DestroyNow();
    EXPECT_FALSE(Wrapper::Instance());
    const Ref<Wrapper> placed = root.Add<Wrapper>();
    EXPECT_EQ(Wrapper::Instance(), placed);
}

TEST(KeyLists, AreEqualInOneOrderAndHashAlikeInEvery) {
    enum class Hue { Blue, Green };
    const auto list = [](std::initializer_list<Hue> hues) {
        KeyList<Hue> made;
        made.AddRange(hues);
        return made;
    };
    const auto blueGreen = list({Hue::Blue, Hue::Green});
    const auto greenBlue = list({Hue::Green, Hue::Blue});
    EXPECT_EQ(blueGreen.GetHashCode(), greenBlue.GetHashCode());
    EXPECT_FALSE(blueGreen == greenBlue);
    EXPECT_TRUE(blueGreen == list({Hue::Blue, Hue::Green}));
    EXPECT_EQ(KeyList<Hue>().GetHashCode(), 0);
}

}
