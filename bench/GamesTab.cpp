// The games' tab of the parents' club with a catalogue of two hundred games.
#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Picture.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Pace.h"
#include "engine/ui/widgets/ScrollView.h"
#include "GameRun.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace {

using engine::Frame;
using engine::Json;
using engine::SceneObject;
using engine::Scenes;
using GameRun::Step;
using Quillory::Subscription::ContentTabType;
using Quillory::Subscription::GamesTabAssets;
using Quillory::Subscription::SubscriptionAssets;
using Quillory::Subscription::SubscriptionRoot;

constexpr int GameCount = 200;
/// As many as the publisher shows on the first page.
constexpr int ShortCount = 8;

/// Stripes, since a picture of one colour would be read in no time.
void Paint(const std::filesystem::path& file, engine::ivec2 size, int seed) {
    engine::Picture picture{size,
                            std::vector<std::uint8_t>(static_cast<std::size_t>(size.x * size.y * 4), 255)};
    for (std::size_t i = 0; i < picture.rgba.size(); ++i)
        if (i % 4 != 3)
            picture.rgba[i] = static_cast<std::uint8_t>(i * static_cast<std::size_t>(seed + 3) >> 7);
    engine::SavePng(picture, file);
}

std::shared_ptr<GamesTabAssets> MakeCatalogue() {
    const auto folder = engine::DataFolder::Get() / "catalogue";
    std::filesystem::create_directories(folder);
    Json catalogue;
    for (int id = 1; id <= GameCount; ++id) {
        const std::string name = std::to_string(id) + ".png";
        Paint(folder / name, {256, 256}, id);
        Json game = Json::Members{{"id", id},
                                  {"app_id", id},
                                  {"title", "Game " + std::to_string(id)},
                                  {"subtitle", "For little and big children"},
                                  {"large_icon", name}};
        if (id <= ShortCount) {
            Paint(folder / ("wide" + name), {640, 360}, id);
            game["top_games_image"] = "wide" + name;
            catalogue["top_games_short"].Add(id);
            catalogue["all_vezarure_games_short"].Add(id);
        }
        catalogue["all_vezarure_games_full"].Add(id);
        catalogue["apps"].Add(std::move(game));
    }
    return GamesTabAssets::ManualConstructor(folder, catalogue.Write(), {});
}

/// Real time, since pictures are read by other threads.
template <class Condition>
double SecondsUntil(Condition condition) {
    double seconds = 0;
    engine::Pace::NextFrame();
    while (!condition()) {
        const double sinceLastFrame = engine::Pace::NextFrame();
        seconds += sinceLastFrame;
        Frame::Run(sinceLastFrame);
    }
    return seconds;
}

double OpenTab() {
    if (!SubscriptionAssets::GamesTab) {
        GameRun::Start();
        SubscriptionRoot::Init();
        SubscriptionAssets::GamesTab = MakeCatalogue();
    }
    return SecondsUntil([isAsked = false]() mutable {
        if (!std::exchange(isAsked, true)) SubscriptionRoot::Open(ContentTabType::Games);
        return Scenes::FindObject("TopGames") != nullptr;
    });
}

void CloseTab() {
    SubscriptionRoot::Close({}, false);
    SecondsUntil([] { return !SubscriptionAssets::GamesTab->IsLoading(); });
    GameRun::RunFor(0.5);
}

double ResidentMegabytes() {
    std::size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return static_cast<double>(resident) * 4096 / 1e6;
}

void OpeningTheGamesTab(benchmark::State& state) {
    for (auto _ : state) {
        state.SetIterationTime(OpenTab());
        CloseTab();
    }
}
BENCHMARK(OpeningTheGamesTab)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

void ScrollingTwoHundredGames(benchmark::State& state) {
    OpenTab();
    auto& more =
        Scenes::FindObject("AllGames")->Child("Header/More")->Get<Quillory::Subscription::UI::BasicButton>();
    more.OnClick(more);
    SecondsUntil([] { return Scenes::FindObject("GamesTabMoreView") != nullptr; });
    GameRun::RunFor(1);
    engine::GraphicsDevice::SetResting(true);
    auto& list = Scenes::FindObject("GamesTabMoreView")->Child("Scroll")->Get<engine::ScrollView>();
    double place = 1, longest = 0, before = 0;
    for (auto _ : state) {
        list.SetVerticalPosition(static_cast<float>(place));
        place = place > 0 ? place - 0.004 : 1;
        const double start = GameRun::ProcessorSeconds();
        Frame::Run(Step);
        const double seconds = GameRun::ProcessorSeconds() - start;
        state.SetIterationTime(seconds);
        longest = std::max(longest, seconds);
        if (before == 0 && place <= 0) before = ResidentMegabytes();
    }
    state.counters["games"] = static_cast<double>(list.content->Children().size());
    state.counters["longest_ms"] = longest * 1000;
    state.counters["grown_MB"] = ResidentMegabytes() - before;
    engine::GraphicsDevice::SetResting(false);
    CloseTab();
}
BENCHMARK(ScrollingTwoHundredGames)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);

}
