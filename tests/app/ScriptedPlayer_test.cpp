#include "app/script/ScriptedPlayer.h"

#include <gmock/gmock.h>

#include "engine/drawing/Camera.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/TextureUpload.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/native/NativeScreen.h"
#include "engine/objects/routines/Tween.h"
#include "engine/physics/Collider2D.h"
#include "engine/Stage.h"
#include "engine/time/Pace.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/saved_data/SavedDataFile.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// A screen of 800 x 600 with a button at its middle and an animal in the world, to the right of it.
class ScriptedPlayerTest : public Stage {
protected:
    ScriptedPlayerTest() {
        Window::Resize({800, 600});
        SceneObject& eye = SceneObject::Create("Eye");
        eye.tag = "MainCamera";
        eye.SetPosition({0, 0, -10});
        eye.Add<Camera>().size = 3;

        SceneObject& canvas = SceneObject::Create("Screen");
        canvas.Add<Canvas>();
        SceneObject& button = SceneObject::Create("PlayButton", &canvas);
        button.SetRectSize({100, 50});
        button.Add<Image>();
        button.Add<Button>().OnClick.Add(Forever, [this] { ++clicks; });
        auto& label = SceneObject::Create("Caption", &button).Add<Label>();
        label.SetText("Play");
        label.catchesTouches = false;

        SceneObject& animal = SceneObject::Create("Animal");
        animal.SetPosition({2, 0, 0});
        animal.Add<CircleCollider2D>();
    }

    /// What the player says on its way out: nothing when all went well.
    static std::string Play(const std::string& lines) {
        const auto file = Folder() / "test.play";
        Files::Write(file, lines);
        testing::internal::CaptureStderr();
        app::ScriptedPlayer player(app::Script(file), true);
        Pace::Follow([&] { return player.NextPicture(); });
        while (!Frame::IsQuitting()) Frame::Run(Pace::NextFrame());
        const bool isWell = player.Finish();
        Pace::Follow(nullptr);
        const std::string said = testing::internal::GetCapturedStderr();
        EXPECT_EQ(isWell, said.find("test.play:") == said.npos) << said;
        return said;
    }

    static std::filesystem::path Folder() { return DataFolder::Get(); }

    int clicks = 0;
};

}

TEST_F(ScriptedPlayerTest, TapsByNameAndByPlace) {
    EXPECT_EQ(Play("# twice\ntap PlayButton\ntap 400 300\ntap 10 10\n"), "");
    EXPECT_EQ(clicks, 2);
}

TEST_F(ScriptedPlayerTest, TimeStandsStillBetweenLines) {
    const double start = Time::Now();
    EXPECT_EQ(Play("wait 2.5\nobjects " + (Folder() / "a.json").native() + "\nwait 0.5"), "");
    EXPECT_NEAR(Time::Now() - start, 3, 2.5 / 60);
}

TEST_F(ScriptedPlayerTest, AFailedLineNamesItselfAndWhatIsNear) {
    EXPECT_THAT(
        Play("wait 0\n\ntap PlayButon\ntap PlayButton"),
        HasSubstr("test.play:3: tap PlayButon: there is no active object of that name; near: PlayButton"));
    EXPECT_EQ(clicks, 0);
}

TEST_F(ScriptedPlayerTest, UntilWaitsForWhatCanBeSeen) {
    SceneObject& late = SceneObject::Create("Late");
    late.SetActive(false);
    After(&root, 1, [&] { late.SetActive(true); });
    After(&root, 1.5, [&] { late.SetActive(false); });
    After(&root, 2, [&] { Log::Info("The bell rings"); });
    EXPECT_THAT(Play("until Late 1.2\nuntil-gone Late 1\nuntil-log \"bell rings\"\nuntil-log bell 0.5"),
                HasSubstr("test.play:4: until-log \"bell\": after 0.5 s no new line"));
    EXPECT_GT(Time::Now(), 2.4);
}

TEST_F(ScriptedPlayerTest, AHurriedGameCanBeDrawnWithAllItsPictures) {
    std::string error;
    ASSERT_TRUE(Window::Open({.size = {100, 100}, .isOffscreen = true}, error)) << error;
    Scenes::FindObject("PlayButton")->Get<Image>().SetSprite(Asset<Sprite>::Load("hexgame/board/hole"));
    EXPECT_EQ(Play("wait 1\nuntil-drawn"), "");
    EXPECT_GT(GraphicsDevice::Textures().Memory(), 0u);
}

TEST_F(ScriptedPlayerTest, TypesIntoTheFieldThatWasTapped) {
    SceneObject& object = SceneObject::Create("Name", Scenes::FindObject("Screen"));
    object.SetPlacement({.anchoredPosition = {0, 200}, .sizeDelta = {200, 40}});
    object.Add<Image>();
    auto& field = object.Add<InputField>();
    std::string entered;
    field.OnSubmit.Add(&root, [&](const std::string& text) { entered = text; });
    EXPECT_THAT(Play("tap Name\ntype \"two words\"\nkey Backspace\nkey Enter\ntype more"),
                HasSubstr("test.play:5: type does nothing: no field takes letters now"));
    EXPECT_EQ(entered, "two word");
}

TEST_F(ScriptedPlayerTest, ListsWhatThereIsWithItsPlaceOnTheScreen) {
    const auto file = Folder() / "objects.json";
    EXPECT_EQ(Play("wait 0.1\nobjects " + file.native()), "");
    std::map<std::string, const Json*> byPath;
    const Json list = Json::Parse(*Files::Read(file));
    for (const Json& entry : list.AsList()) byPath[entry.Find("path")->AsText()] = &entry;

    ASSERT_TRUE(byPath.contains("Screen/PlayButton/Caption"));
    EXPECT_EQ(byPath["Screen/PlayButton/Caption"]->Find("text")->AsText(), "Play");
    const Json& button = *byPath["Screen/PlayButton"];
    EXPECT_EQ(button.Find("components")->Write(), R"(["Image","Button"])");
    EXPECT_EQ(button.Find("rect")->Write(), R"({"x":350.0,"y":275.0,"width":100.0,"height":50.0})");
    // 100 pixels are a unit of the world.
    EXPECT_EQ(byPath["Animal"]->Find("rect")->Write(),
              R"({"x":550.0,"y":250.0,"width":100.0,"height":100.0})");
}

TEST_F(ScriptedPlayerTest, LaysOutASavedGameBeforeAnybodyHasReadOne) {
    const std::string saved = R"({"pairs": [{"k": "Coins", "v": "7"}]})";
    Files::Write(Folder() / "rich.json", saved);
    EXPECT_EQ(Play("saved rich.json"), "");
    EXPECT_EQ(Files::Read(DataFolder::Persistent() / Quillory::SavedDataFile::SAVED_DATA_FILE), saved);
}

TEST_F(ScriptedPlayerTest, LeavesARunningGameWhatItHasSaved) {
    Quillory::SavedData::Init(true);
    EXPECT_THAT(Play("saved rich.json"), HasSubstr("comes too late"));
}

TEST_F(ScriptedPlayerTest, EveryLineWorksUnderANativeScreen) {
    /// Its cross comes after three seconds.
    struct Advertisement final : NativeScreen {
        void Build(SceneObject& canvas) override {
            cross = SceneObject::Create("Cross", &canvas);
            cross->SetRectSize({80, 80});
            cross->Add<Image>();
            cross->SetActive(false);
        }
        void Update(double seconds) override {
            age += seconds;
            cross->SetActive(age > 3);
        }
        void OnTap(SceneObject& element) override {
            if (element.name == "Cross") Close();
        }
        Ref<SceneObject> cross;
        double age = 0;
    };
    const auto advertisement = std::make_shared<Advertisement>();
    After(&root, 0.1f, [&] { NativeScreen::Show(advertisement); });
    const auto file = Folder() / "covered.json";
    EXPECT_EQ(
        Play("wait 1\ntap 400 300\nobjects " + file.native() + "\nuntil Cross\ntap Cross\ntap PlayButton"),
        "");
    EXPECT_NEAR(advertisement->age, 3, 0.2);
    EXPECT_EQ(Files::Read(file)->find("PlayButton"), std::string::npos)
        << "who looks at the screen sees no game";
    EXPECT_EQ(clicks, 1) << "only after the native screen";
    EXPECT_LT(Time::Now(), 1) << "time stood still under it";
}

TEST_F(ScriptedPlayerTest, APausedGameGetsNoFramesButTheOneThatHearsOfIt) {
    int inBackground = 0;
    Tween::Value(&root, 0.0f, 1.0f, 10,
                 {&root, [&](float) { inBackground += Frame::IsInBackground() ? 1 : 0; }});
    EXPECT_EQ(Play("wait 0.1\npause\nwait 60\nresume\nwait 0.1"), "");
    EXPECT_EQ(inBackground, 1);
    EXPECT_LT(Time::Now(), 1);
    EXPECT_GT(Time::RealNow(), 60);
}
