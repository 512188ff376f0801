#include <gmock/gmock.h>
#include <sys/wait.h>

#include <array>
#include <cstdio>
#include <cstdlib>

using testing::HasSubstr;

namespace {

struct Result {
    int status;
    std::string said;
};

/// Runs the real game off screen. What the graphics driver forgets to free when it is unloaded does not
/// count.
Result Play(const std::string& input, const std::string& arguments) {
    const std::string command =
        "printf '" + input + "' | ASAN_OPTIONS=detect_leaks=0 " GAME " --headless " + arguments;
    FILE* game = popen(command.c_str(), "r");
    std::string said;
    std::array<char, 4096> part;
    while (const std::size_t count = std::fread(part.data(), 1, part.size(), game))
        said.append(part.data(), count);
    return {WEXITSTATUS(pclose(game)), said};
}

}

TEST(Program, AnswersEachLineOfADialogue) {
    const Result result = Play("wait 0.1\\nfly\\nsize 720x1280\\nquit\\n", "--script - 2>/dev/null");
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

TEST(Program, PlaysOnADiskThatTakesNothing) {
    const Result result =
        Play("until PlayButton 40\\nquit\\n", "--data /dev/null/nowhere --script - 2>/dev/null");
    EXPECT_EQ(result.said, "ok\nok\n");
    EXPECT_EQ(result.status, 0);
}
