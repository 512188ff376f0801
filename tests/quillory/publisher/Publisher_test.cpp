// The packages that talk to the publisher, with its servers on this machine. Each package's own tests know
// the odd answers.
#include <gmock/gmock.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"
#include "publisher/LocalPublisher.h"
#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/base/saved_data/ErrorReports.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/snapshots/GameSnapshotController.h"
#include "Quoted.h"

namespace Quillory {

using Controller = SavedDataManager::GameSnapshotController;
using testing::ElementsAre;

namespace {

class PublisherOnThisMachine : public engine::Stage {
protected:
    PublisherOnThisMachine() {
        publisher.LayOverSettings();
        SavedData::Init(false);
    }
    static void RunUntilQuiet() {
        do {
            RunFrames(1);
            AppConfig::Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        } while (engine::IsWorkUnderWay());
        RunFrames(2);
    }
    LocalPublisher publisher;
};

}

TEST_F(PublisherOnThisMachine, KeepsSnapshotsForTheirDeveloper) {
    std::vector<std::string> told;
    Controller::MessageEvent.Add(
        &root, [&](const SavedDataManager::Message& message) { told.push_back(message.text); });
    Controller::NotAuthenticatedActionEvent.Add(
        &root, [&](const SavedDataManager::Message& message) { told.push_back(message.text); });

    const auto login = [](const char* name, const char* password) {
        Controller::Authenticate(name, password);
        RunUntilQuiet();
        return Controller::HasSessionToken();
    };
    ASSERT_TRUE(login("Ada L", "a&b"));
    SavedData::SetInt("coins", 12);
    Controller::CreateSnapshot("Level 5", SavedDataManager::SnapshotStorageType::Online);
    RunUntilQuiet();
    SavedData::SetInt("coins", 99);
    auto list = Controller::GetSnapshots(SavedDataManager::SnapshotStorageType::Online);
    RunUntilQuiet();
    ASSERT_EQ(list.Result().size(), 1);
    Controller::Load(list.Result()[0]);
    RunUntilQuiet();
    EXPECT_EQ(SavedData::GetInt("coins", 0), 12);

    EXPECT_TRUE(login("Grace", "x"));
    list = Controller::GetSnapshots(SavedDataManager::SnapshotStorageType::Online);
    RunUntilQuiet();
    EXPECT_TRUE(list.Result().empty());
    EXPECT_FALSE(login("Ada L", "wrong"));
    EXPECT_THAT(
        told,
        ElementsAre("Creating 'Level 5' snapshot...", "Successfully uploaded game snapshot to server.",
                    "Loading 'Level 5' snapshot...", "Saved data resetted", "Loaded 'Level 5' snapshot"));
    for (const engine::Json& request : publisher.Received("/snapshots/saved_data_manager/login"))
        EXPECT_EQ(request.Write().find("a&b"), std::string::npos);
}

TEST_F(PublisherOnThisMachine, SendsTheConfigurationFromBothMirrors) {
    publisher.Plan("/config/", "half");
    root.Add<FileWrapper>();
    ISAdsQualitySdkWrapper::Init();
    AppConfig::Init();
    while (!AppConfig::info) RunUntilQuiet();
    EXPECT_EQ(AppConfig::info->country, "LT");
    EXPECT_EQ(publisher.Received("/config-mirror/").size(), 1);
    ErrorReports::Send("a \"b\" & c");
    RunUntilQuiet();
    EXPECT_EQ(publisher.Received("/errors").size(), 1);
}

TEST_F(PublisherOnThisMachine, SurvivesWhateverIsNested) {
    std::string deep;
    for (int i = 0; i < 200'000; ++i) deep += R"({"records":[)";
    const auto answer =
        httplib::Client(publisher.Address()).Post("/analytics/events", deep, "application/json");
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->status, 500);
    EXPECT_EQ(publisher.Received("/analytics/events").size(), 1);
}

/// The program that is played reads the settings, and its exit code counts. The output ends only when nobody
/// holds it any more, the servers neither.
TEST(Publisher, EndsWithTheGameThatItPlays) {
    const std::filesystem::path game = engine::DataFolder::Get() / "game";
    std::filesystem::create_directories(game.parent_path());
    engine::Files::Write(game, "#!/bin/sh\ngrep -c http://127.0.0.1 \"$2\"\necho $1 $3 $4\nexit 7\n");
    std::filesystem::permissions(game, std::filesystem::perms::owner_all);
    const std::string publisher = std::filesystem::canonical("/proc/self/exe").parent_path() / "publisher";
    FILE* program =
        popen((Quoted(publisher) + " " + Quoted(game) + " --size 800x600 2>/dev/null").c_str(), "r");
    std::string said(100, 0);
    said.resize(std::fread(said.data(), 1, said.size(), program));
    EXPECT_EQ(WEXITSTATUS(pclose(program)), 7);
    EXPECT_THAT(said, testing::MatchesRegex("[0-9]+\n--settings --size 800x600\n"));
}

}
