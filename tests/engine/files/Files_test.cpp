/*
 * Checks reading, writing, replacing, listing and copying of files in a folder of its own below
 * the data folder, which the fixture empties before each test. Failures are expected as filesystem
 * errors that leave the earlier files as they were.
 */
#include "engine/files/Files.h"

#include <gmock/gmock.h>

#include "engine/files/Content.h"

using engine::DataFolder;
using engine::Files;
namespace fs = std::filesystem;

namespace {

class Storage : public testing::Test {
protected:
    Storage() {
        // What an earlier run left would show up in the listings, so it goes first.
        Files::Delete(folder);
        fs::create_directories(folder);
    }
    const fs::path folder = DataFolder::Get() / "storage";
};

}

TEST_F(Storage, AReplacedFileIsThereAtEveryMomentAndLeavesABackup) {
    const fs::path main = folder / "main";
    const fs::path fresh = folder / "fresh";
    const fs::path backup = folder / "backup";
    Files::Write(main, "1");
    // Two rounds show that an older backup is overwritten: after the first it holds 1, after the
    // second 2.
    for (const char* text : {"2", "3"}) {
        Files::Write(fresh, text);
        Files::Replace(fresh, main, backup);
    }
    EXPECT_EQ(Files::Read(main), "3");
    EXPECT_EQ(Files::Read(backup), "2");

    // A game that was killed in the middle leaves the backup as a second name of the main file.
    fs::remove(backup);
    // Both names now mean one file. Replacing must part them, so that the backup keeps 3 while the
    // main file becomes 4.
    fs::create_hard_link(main, backup);
    Files::Write(fresh, "4");
    Files::Replace(fresh, main, backup);
    EXPECT_EQ(Files::Read(main), "4");
    EXPECT_EQ(Files::Read(backup), "3");
    EXPECT_THAT(Files::List(folder), testing::ElementsAre(backup, main));

    // The replacement above has used up the fresh file, so there is nothing to put in place, and
    // the main file must survive the attempt.
    EXPECT_THROW(Files::Replace(fresh, main, backup), fs::filesystem_error);
    EXPECT_EQ(Files::Read(main), "4");
}

TEST_F(Storage, AWriteThatFailsLeavesTheOldFileAndNothingElse) {
    fs::create_directory(folder / "taken");
    Files::Write(folder / "taken" / "inside", "kept");
    // A folder with contents cannot be overwritten by a file. The listing below also shows that no
    // half-written file stays behind.
    EXPECT_THROW(Files::Write(folder / "taken", "text"), fs::filesystem_error);
    EXPECT_THROW(Files::Write(folder / "missing" / "file", "text"), fs::filesystem_error);
    EXPECT_THROW(Files::Read(folder), fs::filesystem_error);
    EXPECT_THAT(Files::List(folder), testing::ElementsAre(folder / "taken", folder / "taken/inside"));
}

TEST_F(Storage, FoldersAreListedBeforeTheirContentsAndByName) {
    fs::create_directories(folder / "b/deep");
    for (const char* name : {"c", "a", "b/z", "b/deep/x", "b-side"}) Files::Write(folder / name, "");
    // The link leads back to the top; it is listed but not entered, or the listing would have no
    // end.
    fs::create_directory_symlink(folder, folder / "b/loop");

    std::vector<std::string> names;
    for (const fs::path& path : Files::List(folder)) names.push_back(path.lexically_relative(folder));
    // By bytes "b-side" would come before "b/z", as '-' is smaller than '/'. Comparing part by
    // part keeps a folder and its contents together.
    EXPECT_THAT(names, testing::ElementsAre("a", "b", "b/deep", "b/deep/x", "b/loop", "b/z", "b-side", "c"));
    EXPECT_EQ(Files::List(folder, Files::Depth::Direct).size(), 4u);
}

TEST_F(Storage, TextsCopiesAndTimes) {
    const fs::path file = folder / "file";
    EXPECT_EQ(Files::ReadText(file), std::nullopt);
    // The three bytes at the start are the UTF-8 byte order mark, which ReadText leaves out.
    Files::Write(file, "\xEF\xBB\xBFone");
    Files::Append(file, " two");
    EXPECT_EQ(Files::ReadText(file), "one two");

    Files::Copy(file, folder / "copy", Files::IfThere::Fail);
    EXPECT_THROW(Files::Copy(file, folder / "copy", Files::IfThere::Fail), fs::filesystem_error);
    Files::Copy(file, folder / "copy", Files::IfThere::Overwrite);

    EXPECT_LT(std::abs(Files::CreationTime(file).SecondsSince(engine::DateTime::Now())), 60);
    // Half a second has an exact binary form, so the time can be compared without a tolerance.
    Files::SetLastWriteTime(file, engine::DateTime::FromUnix(1'000'000'000.5));
    const auto written = std::chrono::file_clock::to_sys(fs::last_write_time(file)).time_since_epoch();
    EXPECT_EQ(std::chrono::duration<double>(written).count(), 1'000'000'000.5);
}

TEST_F(Storage, AMissingPackagedTextIsNothing) {
    EXPECT_EQ(engine::ReadPackagedText("data/none.json"), std::nullopt);
}
