#include "quillory/base/snapshots/GameSnapshotController.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/files/Zip.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"
#include "quillory/base/saved_data/SavedData.h"

using namespace Quillory::SavedDataManager;
using engine::DataFolder;
using engine::Files;
using Quillory::SavedData;
using testing::ElementsAre;
using testing::IsEmpty;
using Controller = GameSnapshotController;

namespace {

class Snapshots : public engine::Stage {
protected:
    Snapshots() {
        SavedData::Clear();
        SavedData::Init(true);
        SavedData::SetInt("coins", 12);
        for (const char* folder : {"media/deep", "cache", "empty"})
            std::filesystem::create_directories(persistent / folder);
        for (const char* file : {"media/deep/film", "cache/picture", "app_config.json"})
            Files::Write(persistent / file, "old");

        Controller::MessageEvent.Add(&root, [this](const Message& message) { told.push_back(message.text); });
        Controller::NotAuthenticatedActionEvent.Add(
            &root, [this](const Message& message) { told.push_back(message.text); });
        Controller::FailedCommunicatingWithServerEvent.Add(&root, [this] { told.emplace_back("no server"); });
        Controller::OnSnapshotDeletedEvent.Add(
            &root, [this](const GameSnapshot& snapshot) { told.push_back("deleted " + snapshot.name); });
    }
    std::vector<std::string> TakeTold() { return std::exchange(told, {}); }

    static void MakeProgress() {
        SavedData::SetInt("coins", 99);
        Files::Write(DataFolder::Persistent() / "media/deep/film", "new");
        Files::Write(DataFolder::Persistent() / "media/later", "new");
    }
    static std::string State() {
        const auto text = [](const char* file) {
            return Files::Read(DataFolder::Persistent() / file).value_or("none");
        };
        return std::to_string(SavedData::GetInt("coins", 0)) + " " + text("media/deep/film") + " " +
               text("media/later") + " " + text("cache/picture");
    }

    const std::filesystem::path persistent = DataFolder::Persistent();
    std::vector<std::string> told;
};

/// With a server that keeps one archive.
class OnlineSnapshots : public Snapshots {
protected:
    OnlineSnapshots() {
        setenv("no_proxy", "*", 1);
        const std::string address =
            "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        engine::Settings::Replace("snapshot_server_url", address);
        server.set_keep_alive_max_count(1);
        server.Get("/saved_data_manager/login", [](const httplib::Request& request, auto& response) {
            // The server has undone the escapes.
            const bool isKnown = request.get_header_value("login-username") == "Ada L" &&
                                 request.get_header_value("login-password") == "a&b";
            response.set_content(isKnown ? R"({"status":"success","SID":"t0ken"})" : R"({"status":"failed"})",
                                 "application/json");
        });
        server.Post("/saved_data_manager/upload", [this](const httplib::Request& request, auto& response) {
            const auto& [field, file] = *request.files.begin();
            archive = file.content;
            response.set_content(field == "Level 5" && file.filename == "Level 5.zip"
                                     ? R"({"status":"success"})"
                                     : R"({"status":"failed"})",
                                 "application/json");
        });
        server.Get("/saved_data_manager/get", [address](const httplib::Request& request, auto& response) {
            EXPECT_THAT(request.target, testing::EndsWith("/get?t0ken&bundle_id=com.quillory.app.quilspark"));
            response.set_content(R"({"status":"success","files":[{"name":"Level 5","url":")" + address +
                                     R"(/archive","creation_date":"2025-04-29 08:05:03"}]})",
                                 "application/json");
        });
        server.Get("/archive",
                   [this](const auto&, auto& response) { response.set_content(archive, "application/zip"); });
        server.Get("/saved_data_manager/delete", [](const httplib::Request& request, auto& response) {
            EXPECT_THAT(request.target, testing::EndsWith("&file=Level%205"));
            response.set_content(R"({"status":"success"})", "application/json");
        });
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ~OnlineSnapshots() override {
        server.stop();
        thread.join();
    }
    static void RunUntilQuiet() {
        do RunFrames(1);
        while (engine::IsWorkUnderWay());
    }

    httplib::Server server;
    std::thread thread;
    std::string archive;
};

}

TEST_F(Snapshots, BringEverythingBackButWhatIsFoundAgain) {
    const std::string before = State();
    Controller::CreateSnapshot("A", SnapshotStorageType::Local);
    MakeProgress();
    Files::Write(persistent / "cache/picture", "newer");
    Controller::CreateSnapshot("B", SnapshotStorageType::Local);
    EXPECT_THAT(Controller::GetLocalSnapshots(), testing::SizeIs(2));
    EXPECT_FALSE(std::filesystem::exists(persistent / "game_snapshots/A/cache"));
    EXPECT_FALSE(std::filesystem::exists(persistent / "game_snapshots/A/empty"));

    Controller::Load(*Controller::GetLocalSnapshot("A"));
    EXPECT_THAT(TakeTold(), ElementsAre("Saved data resetted", "Loaded 'A'"));
    EXPECT_EQ(State(), "12 old none newer");
    Controller::Load(*Controller::GetLocalSnapshot("B"));
    EXPECT_EQ(State(), "99 new new newer");
    TakeTold();
    const GameSnapshot gone = *Controller::GetLocalSnapshot("B");
    Controller::RemoveSnapshot(gone);
    Controller::Load(gone);
    EXPECT_THAT(TakeTold(), ElementsAre("deleted B", "Failed loading 'B' snapshot. Path doesn't exist."));
    EXPECT_EQ(State(), "99 new new newer");
}

TEST(SnapshotsOfAFolderNamedCache, HoldEverything) {
    DataFolder::Set(std::filesystem::path(std::getenv("XDG_DATA_HOME")) / "cache/app_config");
    SavedData::Init(false);
    SavedData::SetInt("coins", 12);
    Controller::CreateSnapshot("A", SnapshotStorageType::Local);
    SavedData::SetInt("coins", 99);
    Controller::Load(*Controller::GetLocalSnapshot("A"));
    EXPECT_EQ(SavedData::GetInt("coins", 0), 12);
}

TEST_F(Snapshots, HaveNoNamesThatLeaveTheirFolder) {
    std::filesystem::create_directories(DataFolder::Get() / "precious");
    Files::Write(DataFolder::Get() / "precious/file", "kept");
    for (const char* name : {"", ".", "..", "../../precious", "/tmp", "a/b", "a\\b"}) {
        Controller::CreateSnapshot(name, SnapshotStorageType::Local);
        EXPECT_FALSE(Controller::GetLocalSnapshot(name)) << name;
    }
    EXPECT_THAT(Controller::GetLocalSnapshots(), IsEmpty());
    EXPECT_EQ(Files::Read(DataFolder::Get() / "precious/file"), "kept");
}

TEST_F(Snapshots, OneThatCannotBePutBackLeavesEverythingAsItWas) {
    Controller::CreateSnapshot("A", SnapshotStorageType::Local);
    // Where the snapshot has a file, the app now has a folder of what is spared.
    Files::Delete(persistent / "media/deep/film");
    std::filesystem::create_directories(persistent / "media/deep/film/cache/kept");
    SavedData::SetInt("coins", 99);
    Controller::Load(*Controller::GetLocalSnapshot("A"));
    EXPECT_THAT(TakeTold(), ElementsAre("Failed to load 'A'"));
    EXPECT_EQ(SavedData::GetInt("coins", 0), 99);
    EXPECT_TRUE(std::filesystem::exists(persistent / "media/deep/film/cache/kept"));
}

TEST_F(OnlineSnapshots, GoToTheServerAndComeBack) {
    Controller::CreateSnapshot("Level 5", SnapshotStorageType::Online);
    EXPECT_THAT(TakeTold(), ElementsAre("Not authenticated"));
    Controller::Authenticate("Ada L", "wrong");
    RunUntilQuiet();
    EXPECT_FALSE(Controller::HasSessionToken());
    Controller::Authenticate("Ada L", "a&b");
    RunUntilQuiet();
    ASSERT_TRUE(Controller::HasSessionToken());

    Controller::CreateSnapshot("Level 5", SnapshotStorageType::Online);
    RunUntilQuiet();
    EXPECT_THAT(TakeTold(), ElementsAre("Creating 'Level 5' snapshot...",
                                        "Successfully uploaded game snapshot to server.",
                                        testing::StartsWith("deleted ")));
    EXPECT_THAT(Controller::GetLocalSnapshots(), IsEmpty());

    MakeProgress();
    std::vector<GameSnapshot> found;
    const auto list = [&]() -> Quillory::Task<> {
        found = co_await Controller::GetSnapshots(SnapshotStorageType::Online);
    };
    const auto listing = list();
    RunUntilQuiet();
    ASSERT_EQ(found.size(), 1u);
    EXPECT_EQ(found[0].creation_date.Format("yyyy-MM-dd"), "2025-04-29");
    Controller::Load(found[0]);
    RunUntilQuiet();
    EXPECT_THAT(TakeTold(), ElementsAre("Loading 'Level 5' snapshot...", "Saved data resetted",
                                        "Loaded 'Level 5' snapshot"));
    EXPECT_EQ(State(), "12 old none old");

    MakeProgress();
    archive.resize(archive.size() / 2);
    Controller::Load(found[0]);
    RunUntilQuiet();
    EXPECT_THAT(TakeTold(), ElementsAre("Loading 'Level 5' snapshot...", "Failed to load 'Level 5'"));
    EXPECT_EQ(State(), "99 new new old");

    Controller::RemoveSnapshot(found[0]);
    RunUntilQuiet();
    EXPECT_THAT(TakeTold(), ElementsAre("Removing Level 5 snapshot...", "deleted Level 5"));
}
