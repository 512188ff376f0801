#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <sstream>

#include "engine/drawing/Screen.h"
#include "engine/objects/Frame.h"

namespace {

constexpr std::size_t WidthOfNames = 64;

/// One table for rows that come from several processes.
class Rows : public benchmark::ConsoleReporter {
public:
    explicit Rows(bool isFirst) : ConsoleReporter(OO_None), isFirst(isFirst) {}

    bool ReportContext(const Context& context) override {
        if (isFirst) PrintBasicContext(&GetErrorStream(), context);
        name_field_width_ = WidthOfNames;
        printed_header_ = !isFirst;
        return true;
    }
    void ReportRuns(const std::vector<Run>& runs) override {
        if (!std::exchange(printed_header_, true)) PrintHeader(runs.front());
        for (const Run& run : runs) PrintRunData(run);
    }

private:
    bool isFirst;
};

/// In the order of their registration.
std::vector<std::string> WantedBenchmarks(char* program) {
    std::ostringstream list;
    benchmark::ConsoleReporter reporter;
    reporter.SetOutputStream(&list);
    const auto setListing = [&](std::string flag) {
        char* arguments[] = {program, flag.data(), nullptr};
        int count = 2;
        benchmark::Initialize(&count, arguments);
    };
    setListing("--benchmark_list_tests=true");
    benchmark::RunSpecifiedBenchmarks(&reporter);
    setListing("--benchmark_list_tests=false");

    std::vector<std::string> names;
    std::istringstream lines(list.str());
    for (std::string name; std::getline(lines, name);) names.push_back(name);
    return names;
}

std::filesystem::path DataOfBenchmarks() {
    return std::filesystem::temp_directory_path() / ("tessary-bench-" + std::to_string(getpid()));
}

/// Draws off screen, plays into the void and leaves what the player has saved alone.
[[noreturn]] void Run(const std::string& name, bool isFirst) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    // Without a graphics chip, a thread of its own fills the triangles, even on a single core.
    setenv("LP_NUM_THREADS", "1", 0);
    setenv("XDG_DATA_HOME", DataOfBenchmarks().c_str(), 1);
    std::atexit([] { std::filesystem::remove_all(DataOfBenchmarks()); });
    Rows rows(isFirst);
    benchmark::RunSpecifiedBenchmarks(&rows, '^' + name + '$');
    engine::Frame::ShutDown();
    engine::Window::Close();
    std::exit(EXIT_SUCCESS);
}

}

// Each has a process of its own, so that no game that one of them started costs the others time.
int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return EXIT_FAILURE;
    bool isFirst = true, isWell = true;
    for (const std::string& name : WantedBenchmarks(argv[0])) {
        const pid_t child = fork();
        if (child == 0) Run(name, isFirst);
        int status = 0;
        isWell &= child > 0 && waitpid(child, &status, 0) == child && status == 0;
        isFirst = false;
    }
    return isWell ? EXIT_SUCCESS : EXIT_FAILURE;
}
