#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "engine/drawing/Screen.h"
#include "engine/objects/Frame.h"

namespace {

std::filesystem::path DataOfBenchmarks() {
    return std::filesystem::temp_directory_path() / ("tessary-bench-" + std::to_string(getpid()));
}

}

// They draw off screen, play into the void and leave what the player has saved alone.
int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    setenv("XDG_DATA_HOME", DataOfBenchmarks().c_str(), 1);
    std::atexit([] { std::filesystem::remove_all(DataOfBenchmarks()); });

    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
    engine::Frame::ShutDown();
    engine::Window::Close();
    return EXIT_SUCCESS;
}
