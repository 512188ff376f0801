// The `main` of the test programs. Each test has a process to itself, so that services which stay started,
// settings and saved data never reach the next one, and a crash ends only its own test.
#include <gmock/gmock.h>
#include <sanitizer/lsan_interface.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>

#include "StandBy.h"

namespace {

std::filesystem::path DataOfTests() {
    return std::filesystem::temp_directory_path() / ("tessary-test-" + std::to_string(getpid()));
}

/// A browser that is just ending may still come and go in there.
void RemoveData() {
    std::error_code problem;
    for (int tries = 0; tries < 100; ++tries) {
        std::filesystem::remove_all(DataOfTests(), problem);
        if (!problem) return;
        usleep(10'000);
    }
    std::cerr << DataOfTests().native() << " is left: " << problem.message() << "\n";
}

/// A thread that is about to start or to end makes the leak check stumble; those that wait for work do not.
[[maybe_unused]] void WaitForOtherThreads() {
    const auto isAtRest = [](const std::filesystem::path& thread) {
        std::ifstream file(thread / "stat");
        std::string text;
        std::getline(file, text, ')');
        return thread.filename() == std::to_string(getpid()) || (file >> text && text == "S");
    };
    for (int looks = 0; looks < 500; ++looks) {
        const std::filesystem::directory_iterator threads("/proc/self/task");
        if (std::all_of(begin(threads), end(threads), isAtRest)) return;
        usleep(1000);
    }
}

/// Every test draws off screen, plays into the void, speaks English and starts with an empty data folder of
/// its own.
int RunHere() {
    for (const char* language : {"LC_ALL", "LC_NUMERIC", "LANGUAGE", "LANG"}) unsetenv(language);
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    setenv("XDG_DATA_HOME", DataOfTests().c_str(), 1);
    RemoveData();  // one that was killed had the same number
    std::atexit(&RemoveData);

    const int result = RUN_ALL_TESTS();
#if __has_feature(address_sanitizer)
    // Here, and not at the very end, where the threads of the graphics driver end.
    WaitForOtherThreads();
    __lsan_do_leak_check();
#endif
    return result;
}

using Names = std::vector<std::string>;

/// Throws the names of the tests that would run now.
class Chooser : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest& program) override {
        Names names;
        for (int i = 0; i < program.total_test_suite_count(); ++i) {
            const testing::TestSuite& suite = *program.GetTestSuite(i);
            for (int k = 0; k < suite.total_test_count(); ++k)
                if (const testing::TestInfo& test = *suite.GetTestInfo(k); test.should_run())
                    names.push_back(std::string(suite.name()) + "." + test.name());
        }
        throw names;
    }
};

Names ChosenTests() {
    auto& listeners = testing::UnitTest::GetInstance()->listeners();
    Chooser chooser;
    listeners.Append(&chooser);
    const bool catches = GTEST_FLAG_GET(catch_exceptions);
    GTEST_FLAG_SET(catch_exceptions, false);
    Names names;
    try {
        std::ignore = RUN_ALL_TESTS();
    } catch (const Names& chosen) {
        names = chosen;
    }
    GTEST_FLAG_SET(catch_exceptions, catches);
    listeners.Release(&chooser);
    return names;
}

int RunEachInACopy(const Names& names) {
    Names failed;
    for (const std::string& name : names) {
        std::cout.flush();
        const pid_t copy = fork();
        if (copy == 0) {
            GTEST_FLAG_SET(filter, name);
            std::exit(RunHere());
        }
        int status = 0;
        waitpid(copy, &status, 0);
        if (status != 0) failed.push_back(name + (WIFSIGNALED(status) ? " (crashed)" : ""));
    }
    std::cout << "\n" << names.size() - failed.size() << " of " << names.size() << " tests passed\n";
    for (const std::string& name : failed) std::cout << "FAILED: " << name << "\n";
    return failed.empty() ? EXIT_SUCCESS : EXIT_FAILURE;
}

}

/// What the graphics driver and the film libraries keep for themselves is not ours to free.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\nleak:libgallium\nleak:libEGL\nleak:libLLVM\nleak:libsrt";
}
/// So they stay loaded: the check knows them by their names.
extern "C" int dlclose(void*) {
    return 0;
}

int main(int argc, char** argv) {
    std::vector<std::string> lent;
    std::vector<char*> places;
    if (argc == 3 && std::string(argv[1]) == "--stand-by") {
        lent = StandBy(argv[2]);
        for (std::string& argument : lent) places.push_back(argument.data());
        argc = static_cast<int>(places.size());
        places.push_back(nullptr);
        argv = places.data();
    }
    testing::InitGoogleMock(&argc, argv);
    const bool isDeathTest = !GTEST_FLAG_GET(internal_run_death_test).empty();
    if (isDeathTest || GTEST_FLAG_GET(list_tests)) return RunHere();
    const Names names = ChosenTests();
    return names.size() > 1 ? RunEachInACopy(names) : RunHere();
}
