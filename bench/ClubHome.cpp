// The first page of the parents' club with the publisher's pictures and film.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "DrawCalls.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Pace.h"
#include "GameRun.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace {

using Quillory::Subscription::ContentTabType;
using Quillory::Subscription::SubscriptionAssets;
using Quillory::Subscription::SubscriptionRoot;
using Quillory::Subscription::VezaRureTabAssets;
using Quillory::Subscription::VezaRureTabVisualAsset;

/// As if it had been fetched.
VezaRureTabVisualAsset Banner(const char* file, const std::string& name, const char* type) {
    engine::Files::Copy(engine::ContentFolder() / file, SubscriptionAssets::VezarurePath() / name,
                        engine::Files::IfThere::Overwrite);
    return {.default_asset = "https://club.example/" + name, .default_type = type};
}

std::shared_ptr<VezaRureTabAssets> MakeBanners() {
    std::filesystem::create_directories(SubscriptionAssets::VezarurePath());
    auto assets = std::make_shared<VezaRureTabAssets>();
    assets->landscape.top_banner.mobile = Banner("films/the-band.mp4", "the-band_1.mp4", "video");
    assets->landscape.mid_banner.mobile = Banner("catalogue/banners/mid_wide.png", "mid_1.png", "image");
    assets->landscape.benefits_banner.mobile =
        Banner("catalogue/banners/benefits_wide.png", "benefits_1.png", "image");
    return assets;
}

double SecondsWithoutDrawCalls() {
    return GameRun::ProcessorSeconds() - DrawCalls::Seconds();
}

/// Opened for the first time, on a large phone. Other threads read its pictures and send them to the graphics
/// device, so its first two seconds take as long as for a parent.
void LongestFrameOfTheClubsHomePage(benchmark::State& state) {
    GameRun::Start();
    engine::Window::Resize({2340, 1080});
    GameRun::Enter(Tessary::Shared::Scene::Dollhouse);
    SubscriptionRoot::Init();
    SubscriptionAssets::VezaRureTab = MakeBanners();
    GameRun::RunFor(0.5);
    for (auto _ : state) {
        double longest = 0;
        double start = SecondsWithoutDrawCalls();
        SubscriptionRoot::Open(ContentTabType::VezaRure);
        for (int frame = 0; frame < 120; ++frame) {
            engine::Frame::Run(GameRun::Step);
            longest = std::max(longest, SecondsWithoutDrawCalls() - start);
            engine::Pace::NextFrame();
            start = SecondsWithoutDrawCalls();
        }
        state.SetIterationTime(longest);
        if (!engine::Scenes::FindObject("BenefitsPicture")) state.SkipWithError("the page is not there");
    }
}
BENCHMARK(LongestFrameOfTheClubsHomePage)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}
