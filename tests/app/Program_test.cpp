#include <gmock/gmock.h>
#include <sys/wait.h>

#include <array>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "Quoted.h"

using testing::HasSubstr;

namespace {

struct Result {
    int status;
    std::string said;
};

/// Runs the real game. What the graphics driver forgets to free when it is unloaded does not count.
Result Play(const std::string& input, const std::string& arguments) {
    const std::string command =
        "printf '" + input + "' | ASAN_OPTIONS=detect_leaks=0 " + Quoted(GAME) + " " + arguments;
    FILE* game = popen(command.c_str(), "r");
    std::string said;
    std::array<char, 4096> part;
    while (const std::size_t count = std::fread(part.data(), 1, part.size(), game))
        said.append(part.data(), count);
    return {WEXITSTATUS(pclose(game)), said};
}

}

TEST(Program, AnswersEachLineOfADialogue) {
    const Result result =
        Play("wait 0.1\\nfly\\nsize 720x1280\\nquit\\n", "--headless --script - 2>/dev/null");
    EXPECT_THAT(result.said, testing::MatchesRegex("ok\nfailed: there is no line \"fly\"[^\n]*\nok\nok\n"));
    EXPECT_EQ(result.status, 0);
}

TEST(Program, SaysWhatIsWrongAndEndsWithStatus1) {
    struct Case {
        std::string arguments;
        std::string reason;
    };
    for (const Case& wrong : {Case{"--size 12", "\"12\" is no size"},
                              {"--fast", "\"--fast\" is no option"},
                              {"--script", "--script needs a value"},
                              {"--script /nowhere.play", "/nowhere.play cannot be read"}}) {
        const Result result = Play("", wrong.arguments + " 2>&1");
        EXPECT_EQ(result.status, 1) << wrong.arguments;
        EXPECT_THAT(result.said, HasSubstr(wrong.reason));
    }
}

TEST(Program, NamesTheWayToPlayWhereThereIsNoScreen) {
    if (std::filesystem::exists("/dev/dri")) GTEST_SKIP() << "This machine may have a screen without windows";
    for (const char* screen : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER"})
        unsetenv(screen);
    const Result result = Play("quit\\n", "--script - 2>&1");
    EXPECT_EQ(result.status, 1);
    EXPECT_THAT(result.said,
                testing::AllOf(HasSubstr("There is no screen"), HasSubstr("--headless --script")));
}

TEST(Program, PlaysOnADiskThatTakesNothing) {
    const Result result =
        Play("until PlayButton 40\\nquit\\n", "--headless --data /dev/null/nowhere --script - 2>/dev/null");
    EXPECT_EQ(result.said, "ok\nok\n");
    EXPECT_EQ(result.status, 0);
}
