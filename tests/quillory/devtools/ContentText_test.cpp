#include "quillory/base/devtools/logs/ContentText.h"

#include "engine/files/Files.h"
#include "engine/time/BackgroundWork.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/devtools/console/ConsoleButton.h"
#include "quillory/base/devtools/logs/DebugLog.h"
#include "quillory/base/devtools/logs/LogList.h"
#include "quillory/devtools/ConsoleStage.h"

using engine::Log;
using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

namespace Quillory {
namespace {

class LogViews : public ConsoleStage {
protected:
    LogViews() { StartOpen(); }
    static ConsoleButton& LogsButton() { return *DebugConsole::instance->console->GetButtonForTab("Logs"); }
    /// How many lines of a tab can be seen.
    static std::size_t RowsOf(std::string_view tab) {
        const engine::SceneObject* content = engine::Scenes::FindObject(tab)->Child("List/Viewport/Content");
        return static_cast<std::size_t>(
            std::ranges::count_if(content->Children(), &engine::SceneObject::IsActive));
    }
};

TEST_F(LogViews, KeepTheNewestTenThousandLines) {
    Tap("Button-Logs");
    for (int i = 0; i < 10100; ++i) Log::Info("line " + std::to_string(i) + ".");
    RunFrames(2);
    const std::string all = LogList::AllTexts(false);
    // The packages may have said something meanwhile.
    EXPECT_THAT(all, AllOf(Not(HasSubstr("line 99.")), HasSubstr("line 110."), HasSubstr("line 10099.")));
    EXPECT_LT(RowsOf("Tab-Logs"), 30u);
}

TEST_F(LogViews, ALineOpensUnderTheFingerAndCountsRepeats) {
    Tap("Button-Logs");
    for (int i = 0; i < 3; ++i) Log::Info("first line\nsecond line");
    RunFrames(2);
    EXPECT_THAT(TextOf("Tab-Logs"), Not(HasSubstr("no label")));
    engine::SceneObject* row = nullptr;
    for (engine::SceneObject* child :
         engine::Scenes::FindObject("Tab-Logs")->Child("List/Viewport/Content")->Children())
        if (child->Child("Clip/Text")->Get<engine::Label>().GetText() == "first line") row = child;
    ASSERT_TRUE(row);
    EXPECT_EQ(row->Child("Counter")->Get<engine::Label>().GetText(), "3");
    const float height = row->LocalRect().size.y;
    row->name = "the row";
    Tap("the row");
    EXPECT_THAT(TextOf("the row"), HasSubstr("second line"));
    EXPECT_GT(engine::Scenes::FindObject("the row")->LocalRect().size.y, height * 1.5f);
}

TEST_F(LogViews, ErrorsLightTheButtonMoreThanWarnings) {
    DebugConsole::instance->console->ClearIndicator();
    LogsButton().HasError = false;
    Log::Warning("hm");
    EXPECT_GT(LogsButton().WarningColor().g, 0.5f);
    Log::Error("ouch");
    EXPECT_EQ(LogsButton().WarningColor().g, 0);
    Log::Warning("hm");
    EXPECT_EQ(LogsButton().WarningColor().g, 0);
    DebugConsole::instance->console->ClearIndicator();
    Log::Warning("hm");
    EXPECT_GT(LogsButton().WarningColor().g, 0.5f);
}

TEST_F(LogViews, WhatIsLoggedInAPauseIsLost) {
    Tap("Button-Logs");
    Tap("Pause");
    EXPECT_EQ(TextOf("Pause"), "Continue Logs");
    Log::Info("unheard");
    Tap("Pause");
    Log::Info("heard");
    EXPECT_THAT(LogList::AllTexts(false), AllOf(HasSubstr("heard"), Not(HasSubstr("unheard"))));
}

TEST_F(LogViews, ThePackagesLinesComeInOrderAndOnlyOfServicesThatAreOn) {
    using Service = SDKDebug::ServiceName;
    SDKDebug::InitDebugService(Service::QuilAds);
    for (int i = 0; i < 3; ++i) {
        SDKDebug::Log(Service::QuilAds, "ads " + std::to_string(i));
        SDKDebug::Log(Service::Kidoz, "never started");
    }
    Tap("Button-SDK Debugging Logs");
    const std::string log = LogList::AllTexts(true);
    EXPECT_LT(log.find("ads 0"), log.find("ads 1"));
    EXPECT_LT(log.find("ads 1"), log.find("ads 2"));
    EXPECT_EQ(RowsOf("Tab-SDK Debugging Logs"), 0u);

    SDKDebug::SetServiceInTestMode(Service::QuilAds, true);
    Tap("Button-Logs");
    Tap("Button-SDK Debugging Logs");
    EXPECT_EQ(RowsOf("Tab-SDK Debugging Logs"), 3u);
    EXPECT_THAT(LogList::AllTexts(true), HasSubstr("never started"));
}

TEST_F(LogViews, ASavedLogEndsWithTheStateOfTheAdsAndAFailureIsNoSuccess) {
    Log::Info("something odd");
    ContentText& logs = *DebugConsole::instance->console->content_logs;
    logs.SaveLogs(false);
    do RunFrames(1);
    while (engine::IsWorkUnderWay());
    std::vector<std::filesystem::path> saved;
    for (const auto& file :
         engine::Files::List(engine::DataFolder::Persistent(), engine::Files::Depth::Direct))
        if (file.native().ends_with("_logs.txt")) saved.push_back(file);
    ASSERT_EQ(saved.size(), 1u);
    EXPECT_THAT(saved.front().filename().native(),
                testing::MatchesRegex("_com.quillory.app.quilspark_[0-9][0-9]:[0-9][0-9]_logs.txt"));
    const std::string text = engine::Files::Read(saved.front()).value_or("");
    EXPECT_THAT(text, HasSubstr("something odd"));
    EXPECT_GT(text.find("AdServices.state: "), text.find("something odd"));
    EXPECT_THAT(LogList::AllTexts(false), HasSubstr("Logs were saved in: "));

    // Something lies in its way, also if a new minute begins meanwhile.
    engine::Files::Delete(saved.front());
    for (const int seconds : {0, 60}) {
        const std::string time = engine::DateTime::Now().AddSeconds(seconds).Format("HH:mm");
        std::filesystem::create_directories(engine::DataFolder::Persistent() /
                                            ("_com.quillory.app.quilspark_" + time + "_logs.txt/in the way"));
    }
    logs.SaveLogs(false);
    do RunFrames(1);
    while (engine::IsWorkUnderWay());
    const std::string all = LogList::AllTexts(false);
    EXPECT_THAT(all, HasSubstr("Logs could not be saved in: "));
    EXPECT_EQ(all.find("Logs were saved in: "), all.rfind("Logs were saved in: "));
}

TEST(LogEntryTest, AShortTextIsTheFirstLineOrItsFirstHundredCharacters) {
    const std::string hundred(100, 'x');
    const std::pair<std::string, std::string> cases[] = {
        {"one\ntwo", "one"},
        {"one", "one"},
        {std::string(99, 'x') + "\ntwo", std::string(99, 'x')},
        {hundred + "\ntwo", hundred + "..."},
        {hundred + "x", hundred + "..."},
        {"\n" + hundred, "\n" + std::string(99, 'x') + "..."},
        {std::string(99, 'x') + "\xc3\xa9\xc3\xa9", std::string(99, 'x') + "\xc3\xa9..."},
    };
    for (const auto& [text, expected] : cases) {
        LogEntry entry;
        entry.SetText(text);
        EXPECT_EQ(entry.short_text, expected);
    }
}

}
}
