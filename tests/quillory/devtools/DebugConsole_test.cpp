#include "quillory/base/devtools/DebugConsole.h"

#include "engine/time/Time.h"
#include "quillory/base/devtools/console/ActionButton.h"
#include "quillory/base/devtools/logs/LogList.h"
#include "quillory/devtools/ConsoleStage.h"

using engine::vec2;
using testing::HasSubstr;

namespace Quillory {
namespace {

class DebugConsoleTest : public ConsoleStage {
protected:
    static void TapCorner(int times) {
        for (int i = 0; i < times; ++i) TapAt({20, 20});
    }
};

TEST_F(DebugConsoleTest, SevenTapsOnTheCornerAndThePhraseOpenIt) {
    Start();
    TapCorner(6);
    TapAt({600, 300});
    TapCorner(1);
    EXPECT_EQ(ActionButton::actions_couted, 1);
    EXPECT_FALSE(IsShown("CommandField"));
    TapCorner(6);
    ASSERT_TRUE(IsShown("CommandField"));
    EXPECT_FALSE(IsShown("DebugConsole"));

    int opened = 0;
    DebugConsole::OnShow.Add(&root, [&] { ++opened; });
    Enter("open sesame");
    EXPECT_TRUE(DebugConsole::console_open);
    EXPECT_TRUE(IsShown("DebugConsole"));
    DebugConsole::instance->Show();
    EXPECT_EQ(opened, 1);
    Enter("close");
    EXPECT_TRUE(DebugConsole::console_open) << "the field has to be tapped first";
    Tap("CommandField");
    Enter("close");
    EXPECT_FALSE(DebugConsole::console_open);
    EXPECT_FALSE(IsShown("CommandField"));
    EXPECT_EQ(SavedData::GetInt("debug_console_enabled", -1), 0);
}

TEST_F(DebugConsoleTest, AnythingElseTakesTheFieldAway) {
    Start();
    for (const char* line : {"open sesame ", "help", ""}) {
        TapCorner(7);
        ASSERT_TRUE(IsShown("CommandField"));
        Enter(line);
        EXPECT_FALSE(IsShown("CommandField")) << line;
        EXPECT_FALSE(DebugConsole::console_open) << line;
    }
    int closed = 0;
    DebugConsole::OnHide.Add(&root, [&] { ++closed; });
    TapCorner(7);
    engine::Keyboard::Type("open ses");
    engine::Time::SetScale(0);
    RunFor(14.5);
    EXPECT_TRUE(IsShown("CommandField"));
    RunFor(1);
    EXPECT_FALSE(IsShown("CommandField"));
    EXPECT_EQ(closed, 1);
    engine::Time::SetScale(1);
}

TEST_F(DebugConsoleTest, SomeCommandsWorkWithoutThePhrase) {
    Start();
    std::string heard;
    DebugConsole::AddCommand("free", "", {&root, [&](const std::string& line) { heard = line; }}, true);
    TapCorner(7);
    Enter("free all animals");
    EXPECT_EQ(heard, "free all animals");
    EXPECT_FALSE(DebugConsole::console_open);
    EXPECT_TRUE(IsShown("CommandField"));
    Tap("CommandField");
    Enter("performance");
    EXPECT_TRUE(IsShown("PerformancePopUp"));
}

TEST_F(DebugConsoleTest, AnswersInItsLogAndShowsWhatWasLoggedBefore) {
    Start();
    engine::Log::Info("early bird");
    engine::Log::Info("early bird");
    engine::Log::Info("late bird");
    DebugConsole::instance->Show();
    const std::string log = LogList::AllTexts(false);
    EXPECT_THAT(log, HasSubstr("late bird"));
    EXPECT_EQ(log.find("early bird"), log.rfind("early bird")) << "a repeated line is counted";
    EXPECT_LT(log.find("early bird"), log.find("late bird"));

    DebugConsole::instance->Close({});
    TapCorner(7);
    Enter("open sesame");
    Tap("CommandField");
    Enter("helpp me");
    EXPECT_THAT(LogList::AllTexts(false), HasSubstr("Command 'helpp' not found"));
    Tap("CommandField");
    Enter("help");
    EXPECT_THAT(LogList::AllTexts(false),
                HasSubstr("List of all available commands:\n'performance' - Enables performance graph\n"
                          "'close' - Closes console\n'help' - List of all commands"));
}

TEST_F(DebugConsoleTest, StaysOpenFromStartToStart) {
    SavedData::Init(false);
    SavedData::SetInt("debug_console_enabled", 1);
    SavedData::SetInt("quil_perfomance_monitor_enabled", 1);
    Start();
    EXPECT_TRUE(IsShown("PerformancePopUp"));
    EXPECT_TRUE(DebugConsole::console_open);
    EXPECT_TRUE(IsShown("CommandField"));
}

TEST_F(DebugConsoleTest, PackagesAddAndRemoveTabs) {
    Start();
    engine::SceneObject& page = engine::SceneObject::Create("page");
    const auto tab = DebugConsole::AddTab("Weather", page);
    DebugConsole::instance->Show();
    RunFrames(1);
    EXPECT_FALSE(IsShown("Tab-Weather"));
    Tap("Button-Weather");
    EXPECT_TRUE(IsShown("Tab-Weather"));
    Tap("Button-Logs");
    EXPECT_FALSE(IsShown("Tab-Weather"));
    EXPECT_TRUE(IsShown("Tab-Logs"));
    DebugConsole::RemoveTab("Weather");
    DebugConsole::RemoveTab("Sunshine");
    RunFrames(1);
    EXPECT_FALSE(tab);
    EXPECT_FALSE(IsShown("Button-Weather"));
    Tap("TabsButton");
    EXPECT_FALSE(IsShown("Button-Logs"));
    EXPECT_FALSE(IsShown("Tab-Logs"));
}

/// Every size on which people hold it.
TEST_F(DebugConsoleTest, TabsAndButtonsHaveRoomOnEveryScreen) {
    StartOpen();
    for (const engine::ivec2 size :
         {engine::ivec2{1280, 720}, {1024, 768}, {1600, 720}, {1080, 2340}, {720, 1280}}) {
        SCOPED_TRACE(std::to_string(size.x) + "x" + std::to_string(size.y));
        engine::Window::Resize(size);
        RunFrames(2);
        Tap("Button-Logs");
        const auto box = [](const char* name) {
            const auto corners = engine::Scenes::FindObject(name)->WorldCorners();
            return engine::Rectangle{vec2(corners[0]), vec2(corners[2] - corners[0])};
        };
        const engine::Rectangle tab = box("Tab-Logs");
        const engine::Rectangle menu = box("Navigation");
        EXPECT_GT(tab.size.x * tab.size.y, 0.5f * static_cast<float>(size.x * size.y));
        EXPECT_TRUE(menu.Max().x <= tab.min.x || menu.min.y >= tab.Max().y - 1);
        EXPECT_GE(tab.min.x, 0);
        EXPECT_LE(tab.Max().x, static_cast<float>(size.x));
    }
}

}
}
