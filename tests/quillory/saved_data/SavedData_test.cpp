#include "quillory/base/saved_data/SavedData.h"

#include <gmock/gmock.h>

#include <regex>

#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/Stage.h"
#include "engine/text/Culture.h"
#include "quillory/base/saved_data/PendingSaves.h"
#include "quillory/base/saved_data/SavedDataFile.h"

using engine::DataFolder;
using engine::Files;
using engine::Preferences;
using testing::HasSubstr;
using namespace Quillory;

namespace {

class SavedDataStore : public engine::Stage {
protected:
    SavedDataStore() {
        SavedData::Clear();
        SavedData::Init(true);
        PendingSaves::Finish();
    }

    static void Tick(int frames) {
        for (int i = 0; i < frames; ++i) {
            RunFrames(1);
            SavedData::Update();
        }
    }
    static void Restart() {
        SavedData::Save();
        PendingSaves::Finish();
        SavedData::Init(true);
    }
    static std::string File(const char* name = "saved_data.json") {
        PendingSaves::Finish();
        return Files::Read(DataFolder::Persistent() / name).value_or("");
    }
    static void DeleteFiles() {
        PendingSaves::Finish();
        for (const auto& file : Files::List(DataFolder::Persistent())) Files::Delete(file);
    }
};

}

TEST_F(SavedDataStore, SavesOnceASecondAfterTheFirstChange) {
    for (int i = 0; i < 10; ++i) {
        SavedData::SetInt("steps", i);
        Tick(5);
    }
    Tick(8);
    EXPECT_THAT(File(), testing::Not(HasSubstr("steps")));
    Tick(3);
    EXPECT_THAT(File(), HasSubstr("\"k\":\"steps\",\n\t\t\t\"v\":\"9\""));
    EXPECT_THAT(File("saved_data_backup.json"), testing::Not(HasSubstr("steps"))) << "it was written once";
}

TEST_F(SavedDataStore, ReadsEveryTextBackAndNoneStopsLaterSaves) {
    const std::string texts[] = {
        "", "plain", "1|2|3", "连击 🐾", "say \"hi\"", "C:\\new", "two\nlines\t\x01", "\"", "\\", "[{"};
    const std::string documents[] = {R"({"a":"b"})", R"({"a":"say \"hi\"","b":"\\"})",
                                     R"([{"path":"C:\\new\n"}])", R"("")",
                                     R"({"a":"{\"nested\":\"\\\"deep\\\"\"}"})"};
    for (std::size_t i = 0; i < std::size(texts); ++i)
        SavedData::SetString("text " + std::to_string(i), texts[i]);
    for (std::size_t i = 0; i < std::size(documents); ++i)
        SavedData::SetJSON("json " + std::to_string(i), documents[i]);
    SavedData::SetString("not UTF-8", "\xFF\xC0 and more");
    SavedData::SetString("a \"key\" \\ with\nmore", "found");

    for (const char* when : {"before", "after"}) {
        for (std::size_t i = 0; i < std::size(texts); ++i)
            EXPECT_EQ(SavedData::GetString("text " + std::to_string(i), "none"), texts[i])
                << when << " a restart";
        for (std::size_t i = 0; i < std::size(documents); ++i)
            EXPECT_EQ(SavedData::GetJSON("json " + std::to_string(i), "none"), documents[i])
                << when << " a restart";
        EXPECT_EQ(SavedData::GetString("a \"key\" \\ with\nmore", "none"), "found") << when << " a restart";
        SavedData::SetString("later", when);
        Restart();
        EXPECT_EQ(SavedData::GetString("later", "none"), when);
        EXPECT_THAT(File(), HasSubstr(when));
    }
}

TEST_F(SavedDataStore, ComesBackFromThePreferenceStoreWhenAllFilesAreGone) {
    SavedData::SetInt("coins", 12);
    const std::string player = SavedData::player_id;
    SavedData::Save();
    DeleteFiles();

    SavedData::Init(true);
    EXPECT_EQ(SavedData::player_id, player);
    EXPECT_EQ(SavedData::session_num, 2);
    EXPECT_FALSE(SavedData::first_run);
    EXPECT_TRUE(SavedData::HasKey("coins"));
    EXPECT_EQ(SavedData::GetInt("coins", 0), 12);
    EXPECT_THAT(File(), HasSubstr("coins")) << "there are two places again";
}

TEST_F(SavedDataStore, IsReadWhereTheDataFolderIsNowWhateverBecameOfTheFormerOne) {
    const std::filesystem::path formerFolders[] = {"/gone/persistent", "/" + std::string(300, 'x')};
    for (const auto& former : formerFolders) {
        SCOPED_TRACE(former.native().substr(0, 20));
        SavedData::SetInt("coins", 12);
        SavedData::Save();
        PendingSaves::Finish();
        Preferences::DeleteAll();
        Preferences::Set("android_persistentDataPath", former.native());
        Preferences::Set("PlayerPref_has_backup", "1");

        SavedData::Init(true);
        EXPECT_EQ(SavedData::GetInt("coins", 0), 12);
        EXPECT_THAT(File(), HasSubstr("coins"));
        EXPECT_EQ(Preferences::Get("coins"), "12");
    }
}

TEST_F(SavedDataStore, TheFileWinsOverThePreferenceStore) {
    SavedData::SetInt("coins", 12);
    SavedData::Save();
    PendingSaves::Finish();
    Preferences::Set("coins", "99");
    SavedData::Init(true);
    EXPECT_EQ(SavedData::GetInt("coins", 0), 12);
}

TEST_F(SavedDataStore, WhatANewerFileHasForgottenStaysForgotten) {
    SavedData::SetInt("egg", 1);
    Restart();
    const std::string revision = Preferences::Get("saved_data_revision");
    SavedData::DeleteKey("egg");
    SavedData::Save();
    PendingSaves::Finish();
    // The game was killed before the mirror was written, too.
    Preferences::Set("egg", "1");
    Preferences::Set("saved_data_revision", revision);
    SavedData::Init(true);
    EXPECT_FALSE(SavedData::HasKey("egg"));
}

TEST_F(SavedDataStore, KeepsNumbersInTheCultureOfTheDevice) {
    engine::Culture::SetCurrent("de-DE");
    SavedData::SetDouble("volume", 1.5);
    EXPECT_EQ(SavedData::GetString("volume", ""), "1,5");
    engine::Culture::SetCurrent("en-US");
    EXPECT_EQ(SavedData::GetDouble("volume", 0), 1.5);

    SavedData::SetString("level", "many");
    EXPECT_EQ(SavedData::GetInt("level", 7), 7);
    EXPECT_EQ(SavedData::GetDouble("level", 7), 7);
}

TEST_F(SavedDataStore, CountsThePlayTimeInWholeSeconds) {
    const auto play = [](int quarters) {
        for (int i = 0; i < quarters; ++i) {
            engine::Frame::Run(0.25);
            SavedData::Update();
        }
        SavedData::Save();
        return SavedData::GetInt("total_play_time", 0);
    };
    EXPECT_EQ(play(50), 12) << "of 12.5";
    EXPECT_EQ(play(4), 14) << "of 13.5";
}

TEST_F(SavedDataStore, FiguresThatCannotBeTrueStopNothing) {
    for (const char* odd : {"NaN", "1e400", "99999999999999", "many"}) {
        SCOPED_TRACE(odd);
        SavedPairs pairs;
        for (const char* key : {"session_num", "total_play_time", "first_launch_timestamp"})
            pairs.Set(key, odd);
        PendingSaves::Finish();
        SavedDataFile::Write(SavedDataFile::GenerateJSON(pairs), DataFolder::Persistent());
        SavedData::Init(true);
        EXPECT_EQ(SavedData::session_num, 1);
        EXPECT_EQ(SavedData::total_play_time, 0);
        EXPECT_EQ(SavedData::first_launch_timestamp, 0);
    }
}

TEST_F(SavedDataStore, AClearedStoreKeepsItsPlayerUnlessItIsReadAgain) {
    const std::string player = SavedData::player_id;
    EXPECT_TRUE(std::regex_match(player, std::regex("[0-9]{3}[0-9A-Z]{13}"))) << player;
    Restart();
    SavedData::SetInt("coins", 12);
    SavedData::Save();
    SavedData::Clear();
    EXPECT_TRUE(Files::List(DataFolder::Persistent()).empty());
    EXPECT_FALSE(SavedData::HasKey("coins"));
    SavedData::Save();
    EXPECT_EQ(SavedData::GetString("player_id", ""), player);
    EXPECT_EQ(SavedData::GetInt("session_num", 0), 2);

    SavedData::Clear();
    SavedData::Init(true);
    EXPECT_NE(SavedData::player_id, player);
    EXPECT_TRUE(SavedData::first_run);
    EXPECT_EQ(SavedData::session_num, 1);
}

TEST_F(SavedDataStore, AnOlderSaveNeverBringsAClearedStoreBack) {
    SavedData::SetInt("coins", 2);
    for (int i = 0; i < 20; ++i) SavedData::Save();
    SavedData::Clear();
    EXPECT_EQ(File(), "");
    SavedData::SetInt("level", 1);
    SavedData::Save();
    EXPECT_THAT(File(), testing::AllOf(HasSubstr("level"), testing::Not(HasSubstr("coins"))));
}
