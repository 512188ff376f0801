#include "engine/files/Zip.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>
#include <zip.h>

#include <cerrno>

#include "engine/files/Files.h"

using namespace engine;
namespace fs = std::filesystem;
using testing::ElementsAre;

namespace {
bool canSetTimes = true;
}

/// Stands before the system's own, so that a test can have a card that keeps no times.
extern "C" int utimensat(int folder, const char* path, const timespec times[2], int flags) noexcept {
    if (canSetTimes) return static_cast<int>(syscall(SYS_utimensat, folder, path, times, flags));
    errno = EPERM;
    return -1;
}

namespace {

class Zip : public testing::Test {
protected:
    Zip() {
        fs::create_directories(source / "b/empty");
        Files::Write(source / "a.txt", std::string(100'000, 'a'));
        Files::Write(source / "b/ä.txt", "deep");
        Files::SetLastWriteTime(source / "a.txt", DateTime::FromUnix(1'000'000'000));
    }

    static std::vector<std::string> NamesIn(const fs::path& folder) {
        std::vector<std::string> names;
        for (const fs::path& path : Files::List(folder)) names.push_back(path.lexically_relative(folder));
        return names;
    }

    /// An archive with any names at all.
    std::string Crafted(const std::vector<std::string>& names) const {
        int code = 0;
        zip_t* made = zip_open((folder / "crafted.zip").c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
        for (const std::string& name : names)
            zip_file_add(made, name.c_str(), zip_source_buffer(made, "text", 4, 0), 0);
        EXPECT_EQ(zip_close(made), 0);
        return *Files::Read(folder / "crafted.zip");
    }

    const fs::path folder = DataFolder::Persistent();
    const fs::path source = folder / "level";
    const fs::path target = folder / "unpacked";
};

}

TEST_F(Zip, APackedFolderComesBackWithItsTimes) {
    for (const auto level : {ZipLevel::Optimal, ZipLevel::Fastest, ZipLevel::None}) {
        const fs::path file = folder / ("level" + std::to_string(static_cast<int>(level)) + ".zip");
        MakeZip(source, file, level);
        EXPECT_EQ(fs::file_size(file) > 100'000, level == ZipLevel::None);

        const ZipArchive archive = ZipArchive::FromFile(file);
        EXPECT_EQ(archive.Entries().front().time.ToUnix(), 1'000'000'000);
        archive.ExtractAll(target);
        EXPECT_EQ(NamesIn(target), NamesIn(source));
        EXPECT_EQ(Files::Read(target / "b/ä.txt"), "deep");
        EXPECT_EQ(fs::last_write_time(target / "a.txt"), fs::last_write_time(source / "a.txt"));
        Files::Delete(target);
    }
    MakeZip(source, folder / "named.zip", ZipLevel::Optimal, ZipRoot::Folder);
    EXPECT_EQ(ZipArchive::FromFile(folder / "named.zip").Entries().front().name, "level/a.txt");
    EXPECT_THROW(MakeZip(source, folder / "named.zip"), ZipError);
    EXPECT_THROW(MakeZip(folder / "missing", folder / "missing.zip"), ZipError);
    MakeZip(source / "b/empty", folder / "empty.zip");
    EXPECT_TRUE(ZipArchive::FromFile(folder / "empty.zip").Entries().empty());
}

TEST_F(Zip, IsUnpackedAlsoWhereTimesCannotBeSet) {
    MakeZip(source, folder / "level.zip");
    canSetTimes = false;
    ZipArchive::FromFile(folder / "level.zip").ExtractAll(target);
    canSetTimes = true;
    EXPECT_EQ(NamesIn(target), NamesIn(source));
}

TEST_F(Zip, AnArchiveThatUnpacksToMoreThanItMayOrSaysIsRefused) {
    // The list of contents stands at the end and has each entry's length behind its name's place.
    std::string bytes = Crafted({"bomb"});
    const std::size_t length = bytes.rfind("PK\1\2") + 24;
    bytes.replace(length, 4, std::string("\0\0\0\x40", 4));
    EXPECT_THROW(ZipArchive::FromBytes(bytes), ZipError);
    bytes.replace(length, 4, std::string("\2\0\0\0", 4));
    EXPECT_THROW(ZipArchive::FromBytes(bytes).ExtractAll(target), ZipError);
    EXPECT_FALSE(fs::exists(target / "bomb"));

    std::vector<std::string> names;
    for (int i = 0; i < ZipArchive::MaximumCount; ++i) names.push_back(std::to_string(i));
    EXPECT_EQ(ZipArchive::FromBytes(Crafted(names)).Entries().size(), names.size());
    names.emplace_back("one more");
    EXPECT_THROW(ZipArchive::FromBytes(Crafted(names)), ZipError);
}

TEST_F(Zip, EntriesThatClimbOutAreRefused) {
    for (const char* name : {"../evil", "a/../../evil", "/tmp/evil", "..", "../unpacked-too/evil"}) {
        const auto archive = ZipArchive::FromBytes(Crafted({"first", name}));
        EXPECT_THROW(archive.ExtractAll(target), ZipError) << name;
        EXPECT_THAT(NamesIn(target), ElementsAre("first")) << name;
        Files::Delete(target);
    }
}

TEST_F(Zip, AnExistingFileStopsTheExtractionUnlessItMayBeReplaced) {
    const auto archive = ZipArchive::FromBytes(Crafted({"1", "2", "3"}));
    fs::create_directory(target);
    Files::Write(target / "2", "old");
    EXPECT_THROW(archive.ExtractAll(target), ZipError);
    EXPECT_THAT(NamesIn(target), ElementsAre("1", "2"));
    EXPECT_EQ(Files::Read(target / "2"), "old");
    archive.ExtractAll(target, ZipArchive::IfThere::Overwrite);
    EXPECT_EQ(Files::Read(target / "2"), "text");
}

TEST_F(Zip, DamagedArchivesLeaveNothingHalfWritten) {
    MakeZip(source, folder / "level.zip");
    const std::string whole = *Files::Read(folder / "level.zip");
    for (std::size_t damage = 0; damage < whole.size(); damage += 7) {
        std::string bytes = whole;
        bytes[damage] = static_cast<char>(~bytes[damage]);
        try {
            ZipArchive::FromBytes(bytes).ExtractAll(target);
        } catch (const ZipError&) {
        }
        if (const auto text = fs::exists(target / "a.txt") ? Files::Read(target / "a.txt") : std::nullopt)
            EXPECT_EQ(*text, std::string(100'000, 'a'));
        Files::Delete(target);
    }
    for (const std::string& broken :
         {std::string(), std::string("no zip"), whole.substr(0, whole.size() / 2)})
        EXPECT_THROW(ZipArchive::FromBytes(broken), ZipError);
}
