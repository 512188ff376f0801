#include <gmock/gmock.h>
#include <sanitizer/lsan_interface.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace {

std::filesystem::path DataOfTests() {
    return std::filesystem::temp_directory_path() / ("tessary-test-" + std::to_string(getpid()));
}

}

/// What the graphics driver and the film libraries keep for themselves is not ours to free.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\nleak:libEGL\nleak:libLLVM\nleak:libsrt";
}

// Every test draws off screen, plays into the void and starts with an empty data folder of its own.
int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    setenv("XDG_DATA_HOME", DataOfTests().c_str(), 1);
    std::atexit([] { std::filesystem::remove_all(DataOfTests()); });

    testing::InitGoogleMock(&argc, argv);
    const int result = RUN_ALL_TESTS();
#if __has_feature(address_sanitizer)
    // Here, and not at the very end: threads of the graphics driver end there, and the check trips over them.
    __lsan_do_leak_check();
#endif
    return result;
}
