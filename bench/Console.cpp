// What the developers' console costs a player, who never opens it, and how it bears a long log.
#include <benchmark/benchmark.h>

#include "engine/log/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Settings.h"
#include "engine/ui/widgets/ScrollView.h"
#include "quillory/base/devtools/console/Console.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/devtools/logs/LogList.h"

namespace {

using namespace engine;
using Quillory::DebugConsole;

constexpr double Step = 1 / 60.0;

/// The publisher's services with the console, and nothing else.
struct Services {
    Ref<SceneObject> root = Instantiate(Templates::Load("quillory/services"));
    Services() {
        for (int i = 0; i < 10; ++i) Frame::Run(Step);
    }
    ~Services() { root->DestroyNow(); }
};

void FrameWithClosedConsole(benchmark::State& state) {
    Services services;
    for (const char* part : {"DeveloperTools", "IntegrationTests"})
        services.root->Child(part)->SetActive(state.range(0) != 0);
    for (auto _ : state) Frame::Run(Step);
}
BENCHMARK(FrameWithClosedConsole)->ArgName("isThere")->Arg(0)->Arg(1);

void ScrollTenThousandLines(benchmark::State& state) {
    Services services;
    DebugConsole::instance->Show();
    SceneObject& tab = *services.root->Child("DeveloperTools/DebugConsole/SafeArea/Window/Tabs/Tab-Logs");
    DebugConsole::instance->console->ShowCustomTab(tab);
    auto& list = tab.Child("List")->Get<Quillory::LogList>();
    for (int i = 0; i < 10000; ++i)
        list.Add("A line of the log with the number " + std::to_string(i) + "\nand more");
    auto& view = tab.Child("List")->Get<ScrollView>();
    float place = 0;
    for (auto _ : state) {
        view.SetVerticalPosition(place = place > 0.99f ? 0 : place + 0.0007f);
        Frame::Run(Step);
    }
    DebugConsole::instance->Close({});
}
BENCHMARK(ScrollTenThousandLines)->Unit(benchmark::kMicrosecond);

}
