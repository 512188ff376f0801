#include "engine/settings/Platform.h"

#include <gmock/gmock.h>
#include <SDL.h>
#include <sys/stat.h>

#include <cstdlib>
#include <thread>

#include "engine/files/Files.h"

using engine::DataFolder;
using engine::Files;
using engine::Language;
using engine::Platform;

TEST(Platform, AddressesReachTheSystemAsTheyAreAndOnlyOfKnownKinds) {
    const auto opened = DataFolder::Get() / "opened";
    Files::Write(DataFolder::Get() / "xdg-open",
                 "#!/bin/sh\nprintf '%s' \"$*\" > '" + opened.native() + "'\n");
    chmod((DataFolder::Get() / "xdg-open").c_str(), 0755);
    setenv("PATH", (DataFolder::Get().native() + ":" + std::getenv("PATH")).c_str(), 1);

    for (const char* refused : {"file:///etc/passwd", "/bin/sh", "--help", "javascript:1", ""})
        EXPECT_FALSE(Platform::OpenUrl(refused)) << refused;
    EXPECT_FALSE(Files::Read(opened));

    const std::string url = "HTTPS://example.invalid/?a=$(id)&b='`; c";
    EXPECT_TRUE(Platform::OpenUrl(url));
    for (int i = 0; i < 500 && Files::Read(opened).value_or("").empty(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(Files::Read(opened), url);
}

TEST(Platform, LanguagesHaveTheirNumbers) {
    unsetenv("LANGUAGE");
    const std::pair<const char*, Language> cases[] = {{"de_DE.UTF-8", Language::German},
                                                      {"nb_NO.UTF-8", Language::Norwegian},
                                                      {"vi_VN", Language::Vietnamese},
                                                      {"zh_TW.UTF-8", Language::ChineseTraditional},
                                                      {"zh_CN.UTF-8", Language::ChineseSimplified},
                                                      {"xx_XX", Language::Unknown}};
    for (const auto& [name, language] : cases) {
        setenv("LANG", name, 1);
        EXPECT_EQ(Platform::SystemLanguage(), language) << name;
    }
    EXPECT_EQ(static_cast<int>(Language::Vietnamese), 39);
}

TEST(Platform, MemoryIsMeasured) {
    const auto before = Platform::UsedMemory();
    const std::vector<char> block(64'000'000, 1);
    const char* volatile used = block.data();  // or the compiler leaves the block out
    EXPECT_EQ(*used, 1);
    EXPECT_GT(Platform::UsedMemory(), before + 60'000'000);
    EXPECT_GT(Platform::TotalMemory(), Platform::UsedMemory());
}

TEST(Platform, TextsReachTheClipboard) {
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    Platform::CopyToClipboard("连击");
    char* text = SDL_GetClipboardText();
    EXPECT_STREQ(text, "连击");
    SDL_free(text);
    EXPECT_EQ(Platform::CopiedText(), "连击");
    SDL_Quit();
}
