#include "quillory/base/files/FileWrapper.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"

using engine::DataFolder;
using engine::Files;
using engine::Forever;
using namespace Quillory;

namespace {

struct Settings {
    int level = 0;
    std::string name;
    void Fields(engine::FieldVisitor& field) {
        field("level", level);
        field("name", name);
    }
};

class FileTasks : public engine::Stage {
protected:
    FileTasks() { root.Add<FileWrapper>(); }

    static void Finish() {
        for (int i = 0; i < 5; ++i) {
            engine::FinishBackgroundWork();
            RunFrames(1);
        }
    }
    FileWrapper::OnFileSavedCallback Note(std::string name) {
        return {Forever, [this, name](FileTaskCode code) {
                    log += name + std::to_string(static_cast<int>(code)) + " ";
                }};
    }

    const std::string path = (DataFolder::Get() / "file.txt").native();
    std::string log;
};

}

TEST_F(FileTasks, OfOneFileHappenInTheOrderOfAsking) {
    Files::Delete(path);
    FileWrapper::WriteFileAsync(path, "first", Note("a"));
    FileWrapper::WriteFileAsync(path, "second");
    FileWrapper::AppendFileAsync(path, " third", Note("b"));
    std::string read;
    FileWrapper::ReadFileAsync(path, {Forever, [&](FileTaskCode, const std::string& text) { read = text; }});
    FileWrapper::WriteFileAsync(path, "last", Note("c"));
    EXPECT_EQ(log, "") << "answers come in a later frame";
    Finish();
    EXPECT_EQ(log, "a1 b1 c1 ");
    EXPECT_EQ(read, "second third");
    EXPECT_EQ(Files::Read(path), "last");
}

TEST_F(FileTasks, WhatCannotBeDoneIsAnsweredWithItsCode) {
    std::string read = "untouched";
    const auto noteText = [&](FileTaskCode code, const std::string& text) {
        log += std::to_string(static_cast<int>(code)) + " ";
        read = text;
    };
    FileWrapper::WriteFileAsync("", "text", Note("empty path: "));
    EXPECT_EQ(log, "empty path: 2 ") << "inside the call";
    FileWrapper::ReadFileAsync(path + ".missing", {Forever, noteText});
    Finish();  // different files are answered in any order
    FileWrapper::WriteFileAsync("/proc/no/such/folder", "text", Note("no folder: "));
    Finish();
    EXPECT_EQ(log, "empty path: 2 2 no folder: 3 ");
    EXPECT_EQ(read, "");
}

TEST_F(FileTasks, RecordsComeBack) {
    std::vector<std::string> names;
    const auto note = [&](const std::optional<Settings>& read) {
        names.push_back(read ? read->name : "nothing");
    };
    FileWrapper::Serialize(path, Settings{3, "Mia \"M\""}, Note("saved: "));
    FileWrapper::Deserialize<Settings>(path, {Forever, note});
    Finish();
    FileWrapper::WriteFileAsync(path, "{\"level\":\"three\"}");
    FileWrapper::Deserialize<Settings>(path, {Forever, note});
    Finish();
    FileWrapper::Deserialize<Settings>(path + ".missing", {Forever, note});
    Finish();
    EXPECT_EQ(log, "saved: 1 ");
    EXPECT_THAT(names, testing::ElementsAre("Mia \"M\"", "nothing", "nothing"));
}

TEST_F(FileTasks, TheFirstComponentServesTheWholeProcess) {
    engine::SceneObject& second = engine::SceneObject::Create("Second");
    const engine::Ref<engine::SceneObject> copy = second;
    second.Add<FileWrapper>();
    EXPECT_FALSE(copy);
    EXPECT_EQ(&FileWrapper::instance->Object(), &root);
}
