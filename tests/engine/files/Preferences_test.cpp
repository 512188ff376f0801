/*
 * Checks that preferences reach their file whole, whatever lies in its place and whenever the game
 * ends. Set and Delete change what is in memory, Flush writes it and FlushInBackground leaves the
 * writing to another thread. Tests that need a first use run in a process of their own, the others
 * share this one.
 */
#include "engine/files/Preferences.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <future>
#include <thread>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Threads.h"

using engine::DataFolder;
using engine::Files;
using engine::Json;
using engine::Preferences;

namespace {

/// Preferences are read once, at their first use. So each of these tests is a game of its own.
void InANewGame(void (*test)()) {
    // In this style the child starts the test program anew instead of going on from a copy of this
    // process, so it has not read any preferences yet.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto run = [test] {
        test();
        // Expectations that fail in the child are not counted here, so they travel as its exit
        // code.
        std::exit(testing::Test::HasFailure() ? 1 : 0);
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
}

void KeepThemBesideThePersistentFolder() {
    // Written before the first call to Preferences, which is when the file is read.
    Files::Write(DataFolder::Get() / "preferences.json", R"({"old":"连击 \"1\""})");
    Preferences::Set("new", "");
    Preferences::Set("gone", "1");
    Preferences::Delete("gone");
    EXPECT_EQ(Preferences::Get("old"), "连击 \"1\"");
    EXPECT_TRUE(Preferences::Has("new"));
    EXPECT_EQ(Preferences::Get("gone", "fallback"), "fallback");

    Preferences::Flush();
    // The file lies beside this folder, not in it, and so outlives it.
    Files::Delete(DataFolder::Persistent());
    EXPECT_EQ(Json::Parse(*Files::Read(DataFolder::Get() / "preferences.json")).Find("new")->AsText(), "");

    Preferences::DeleteAll();
    Preferences::Flush();
    EXPECT_EQ(Files::Read(DataFolder::Get() / "preferences.json"), "{}");
}

void KeepABrokenFileAside() {
    const auto file = DataFolder::Get() / "preferences.json";
    Files::Write(file, R"({"player":"12)");
    // The file is read by the first question, so only that has to be captured. The open text
    // begins at column 11, after {"player": with its ten characters.
    testing::internal::CaptureStderr();
    EXPECT_FALSE(Preferences::Has("player"));
    EXPECT_THAT(testing::internal::GetCapturedStderr(),
                testing::HasSubstr("this text has no end (line 1, column 11)"));
    Preferences::Set("player", "new");
    Preferences::Flush();
    EXPECT_EQ(Files::Read(file), "{\n \"player\": \"new\"\n}");
    // The broken text is kept unchanged under another name, while the new file holds only what was
    // set since.
    EXPECT_EQ(Files::Read(DataFolder::Get() / "preferences.json.broken1"), R"({"player":"12)");
}

void PutWhatIsNoFileAside() {
    const auto file = DataFolder::Get() / "preferences.json";
    std::filesystem::create_directories(DataFolder::Get());
    // A link to itself can be neither opened nor followed. The first name for putting things aside
    // is taken by a folder too, so another has to be found.
    std::filesystem::create_symlink(file, file);
    std::filesystem::create_directory(DataFolder::Get() / "preferences.json.broken1");
    Preferences::Set("player", "new");
    Preferences::Flush();
    EXPECT_EQ(Files::Read(file), "{\n \"player\": \"new\"\n}");
}

void PutAFolderAside() {
    const auto file = DataFolder::Get() / "preferences.json";
    // A folder with something in it cannot simply be replaced by renaming a file over it.
    std::filesystem::create_directories(file / "inner");
    Preferences::Set("player", "new");
    Preferences::Flush();
    EXPECT_EQ(Files::Read(file), "{\n \"player\": \"new\"\n}");
}

void LeaveOtherWorkItsThreadsOnASlowDisk() {
    // Opening it takes until somebody reads.
    const auto slow = DataFolder::Get() / "preferences.json.part0";
    // The pipe has the name of the file that is written first, so the writer blocks while opening
    // it.
    ASSERT_EQ(mkfifo(slow.c_str(), 0600), 0);
    // If each of the 20 requests held a thread while it waited, none might be left for the work
    // below.
    for (int i = 0; i < 20; ++i) {
        Preferences::Set("step", std::to_string(i));
        Preferences::FlushInBackground();
    }
    std::promise<void> others;
    engine::RunInBackground([&] { others.set_value(); });
    EXPECT_EQ(others.get_future().wait_for(std::chrono::seconds(10)), std::future_status::ready);
    // Opening a pipe for reading without blocking succeeds at once and lets the stuck writer go
    // on. It stays open until Flush is done.
    const int reader = open(slow.c_str(), O_RDONLY | O_NONBLOCK);
    Preferences::Flush();
    close(reader);
}

}

TEST(Preferences, AreKeptBesideThePersistentFolder) {
    InANewGame(&KeepThemBesideThePersistentFolder);
}

TEST(Preferences, ABrokenFileIsKeptAsideAndTheGameGoesOn) {
    for (const auto test : {&KeepABrokenFileAside, &PutWhatIsNoFileAside, &PutAFolderAside}) InANewGame(test);
}

TEST(Preferences, LeaveOtherWorkItsThreadsOnASlowDisk) {
    InANewGame(&LeaveOtherWorkItsThreadsOnASlowDisk);
}

TEST(Preferences, AreWrittenInTheBackgroundAsTheyWereThen) {
    const auto file = DataFolder::Get() / "preferences.json";
    // This test runs in the shared process, so entries from before have to go.
    Preferences::DeleteAll();
    for (int i = 0; i < 50; ++i) {
        Preferences::Set("step", std::to_string(i));
        Preferences::FlushInBackground();
    }
    // Set after the last request, so the background must not write it: the file holds the state at
    // that request, step 49, until the Flush below.
    Preferences::Set("later", "1");
    engine::FinishBackgroundWork();
    EXPECT_EQ(Files::Read(file), "{\n \"step\": \"49\"\n}");
    Preferences::Delete("step");
    Preferences::Flush();
    EXPECT_EQ(Files::Read(file), "{\n \"later\": \"1\"\n}");
}

TEST(Preferences, SurviveAKillAtAnyMoment) {
    const auto file = DataFolder::Get() / "preferences.json";
    const auto save = [](int i) {
        Preferences::Set("first", std::to_string(i));
        Preferences::Set("last", std::to_string(i));
        Preferences::Set("filling", std::string(100'000, 'x'));
        Preferences::Flush();
    };
    // The time of one save is the measure for the waits below. This save also leaves a complete
    // file, so there is something to read however early the first kill comes.
    const auto begun = std::chrono::steady_clock::now();
    save(0);
    const auto oneSave = std::chrono::steady_clock::now() - begun;
    for (int trial = 0; trial < 30; ++trial) {
        const pid_t game = fork();
        if (game == 0) {
            // The child never leaves this loop; only the kill ends it.
            for (int i = 1;; ++i) save(i);
        }
        // The wait grows from 1 to 3.9 times one save, so the kills fall on different moments of
        // the writing.
        std::this_thread::sleep_for(oneSave + oneSave * trial / 10);
        kill(game, SIGKILL);
        // The child must be gone before the file is read, or it could still be changing it.
        waitpid(game, nullptr, 0);
        const Json saved = Json::Parse(Files::Read(file).value());
        // Both values come from the same save. A file that was cut or mixed would fail to parse or
        // show two different numbers.
        EXPECT_EQ(saved.Find("first")->AsText(), saved.Find("last")->AsText());
    }
}
