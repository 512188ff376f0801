#include "quillory/base/files/ZipUtils.h"

#include <gmock/gmock.h>

#include <sstream>

#include "engine/files/Files.h"

using engine::DataFolder;
using engine::Files;
using Quillory::ZipUtils;

TEST(ZipUtils, AFolderComesBackAndNothingIsOverwritten) {
    const auto folder = DataFolder::Get() / "zip";
    Files::Delete(folder);
    std::filesystem::create_directories(folder / "game/empty");
    Files::Write(folder / "game/a.txt", "a");
    Files::Write(folder / "game/b.txt", "b");
    ASSERT_TRUE(ZipUtils::Zip(folder / "game", folder / "game.zip", engine::ZipLevel::Optimal, true));

    std::istringstream stream(*Files::Read(folder / "game.zip"));
    EXPECT_TRUE(ZipUtils::Extract(stream, folder / "copy"));
    EXPECT_EQ(Files::Read(folder / "copy/game/b.txt"), "b");
    EXPECT_TRUE(std::filesystem::is_directory(folder / "copy/game/empty"));

    std::filesystem::create_directories(folder / "other/game");
    Files::Write(folder / "other/game/b.txt", "mine");
    engine::Log::KeepLines();
    EXPECT_FALSE(ZipUtils::Extract(folder / "game.zip", folder / "other"));
    EXPECT_EQ(Files::Read(folder / "other/game/b.txt"), "mine");
    EXPECT_EQ(Files::Read(folder / "other/game/a.txt"), "a") << "what came before the failure stays";
    EXPECT_FALSE(ZipUtils::Extract(folder / "missing.zip", folder / "other"));
    EXPECT_FALSE(ZipUtils::Zip(folder / "missing", folder / "missing.zip", engine::ZipLevel::None, false));
    using testing::HasSubstr;
    EXPECT_THAT(engine::Log::TakeLines(),
                testing::ElementsAre(HasSubstr("ZipUtils::Extract, Failed unzipping archive"),
                                     HasSubstr("ZipUtils::Extract, Failed unzipping archive"),
                                     HasSubstr("ZipUtils::Zip, Failed zipping folder")));
}
