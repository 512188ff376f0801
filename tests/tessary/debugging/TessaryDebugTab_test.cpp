#include "tessary/debugging/TessaryDebugTab.h"

#include <gmock/gmock.h>

#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/devtools/ConsoleStage.h"
#include "tessary/debugging/DebugTab.h"
#include "tessary/shared/progress/HexGameData.h"

using Quillory::SavedData;
using Tessary::Shared::HexGameData;

namespace Tessary::Debugging {
namespace {

class DebugTabTest : public engine::Stage {
protected:
    DebugTabTest() {
        engine::Window::Resize({1280, 720});
        SavedData::Init(false);
        HexGameData::TrySetMaxLevelNumber(40);
        HexGameData::SetCurrentLevelNumber(38);
        SceneObject& page = SceneObject::Create("page");
        page.Add<engine::Canvas>();
        tab = engine::Instantiate(engine::Templates::Load("debugging/tessary-tab"), &page);
        RunFrames(2);
    }
    std::string TextOf(std::string_view path) const {
        return tab->Child(path)->Get<engine::Label>().GetText();
    }
    void Tap(std::string_view path) {
        const auto corners = tab->Child(path)->WorldCorners();
        engine::Touches::Press(0, vec2(corners[0] + corners[2]) * 0.5f);
        RunFrames(2);
        engine::Touches::Release(0);
        RunFrames(2);
    }
    Ref<SceneObject> tab;
};

TEST_F(DebugTabTest, AnyLevelCanBeChosenAndThoseBeyondTheNextOneWarn) {
    auto& slider = tab->Child("Level/Slider")->Get<engine::Slider>();
    EXPECT_EQ(slider.Value(), 38);
    EXPECT_EQ(TextOf("Select/Message"), "");
    slider.SetValue(1000);
    EXPECT_EQ(slider.Value(), 100);
    slider.SetValue(40);
    EXPECT_EQ(TextOf("Select/Message"), "Next level");
    slider.SetValue(41);
    EXPECT_EQ(TextOf("Select/Message"), "Possible errors while loading level");
    int chosen = 0;
    TessaryDebugTab::OnCurrentLevelChanged.Add(&root, [&](int level) { chosen = level; });
    Tap("Select/LevelSelectButton");
    EXPECT_EQ(chosen, 41);
    EXPECT_EQ(HexGameData::GetCurrentLevelNumber(), 41);

    HexGameData::TrySetMaxLevelNumber(150);
    tab->SetActive(false);
    tab->SetActive(true);
    slider.SetValue(1000);
    EXPECT_EQ(slider.Value(), 150);
}

TEST_F(DebugTabTest, ItsSwitchesAreSavedAndToldToTheScene) {
    std::string told;
    TessaryDebugTab::OnAllRoomsUnlocked.Add(&root, [&](bool isOn) { told += isOn ? "rooms " : "no rooms "; });
    TessaryDebugTab::OnSkipTutorial.Add(&root, [&](bool isOn) { told += isOn ? "skip " : "teach "; });
    Tap("Switches/AllRooms");
    Tap("Switches/SkipTutorial");
    Tap("Switches/AllRooms");
    EXPECT_EQ(told, "rooms skip no rooms ");
    EXPECT_FALSE(TessaryDebugTab::IsAllRoomsUnlocked());
    EXPECT_TRUE(TessaryDebugTab::IsSkipTutorialEnabled());
}

TEST_F(DebugTabTest, AVariantOfTheTestCanBeForced) {
    EXPECT_EQ(TextOf("Variant/Name"), "Not Initialized");
    Tap("Versions/B");
    EXPECT_EQ(TextOf("Variant/Id"), "2");
    EXPECT_EQ(TextOf("Variant/Name"), "B - New UI");
    EXPECT_EQ(Quillory::ABTesting::test_id, 4);
    SavedData::SetInt("core_game_ab_test_variant", -1);
    Tap("Variant/Refresh");
    EXPECT_EQ(TextOf("Variant/Name"), "Disabled");
}

class InstalledTab : public Quillory::ConsoleStage {};

TEST_F(InstalledTab, ComesOnceHoweverOftenItsSceneIsEntered) {
    struct Setter final : engine::FieldVisitor {
        void Visit(const char* name, const engine::FieldType&, void* value) override {
            if (name == std::string_view("debugTabPrefab"))
                *static_cast<Ref<SceneObject>*>(value) = engine::Templates::Load("debugging/tessary-tab");
        }
    } setter;
    Start();
    for (int visit = 0; visit < 2; ++visit) {
        root.Add<DebugTab>().Fields(setter);
        RunFrames(2);
    }
    const auto& console = *Quillory::DebugConsole::instance->console;
    EXPECT_TRUE(console.GetButtonForTab("Tessary"));
    Quillory::DebugConsole::RemoveTab("Tessary");
    EXPECT_FALSE(console.GetButtonForTab("Tessary"));
}

float speed = 13;
const TunedNumber tuned{"A speed", speed, 0, 50};

TEST_F(DebugTabTest, NumbersOfTheGameChangeWhileItRuns) {
    EXPECT_EQ(TextOf("Tuned/First/Title"), "A speed:");
    EXPECT_EQ(speed, 13);
    tab->Child("Tuned/First/Slider")->Get<engine::Slider>().SetValue(20.5f);
    EXPECT_EQ(speed, 20.5f);
}

}
}
