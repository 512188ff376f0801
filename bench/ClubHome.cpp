// The first page of the parents' club with the publisher's pictures and film.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/objects/Scenes.h"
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

/// Opened for the first time. The calls of the graphics device are left out.
void LongestFrameOfTheClubsHomePage(benchmark::State& state) {
    GameRun::Start();
    SubscriptionRoot::Init();
    SubscriptionAssets::VezaRureTab = MakeBanners();
    GameRun::RunFor(0.5);
    engine::GraphicsDevice::SetResting(true);
    for (auto _ : state) {
        const double start = GameRun::ProcessorSeconds();
        SubscriptionRoot::Open(ContentTabType::VezaRure);
        double longest = GameRun::ProcessorSeconds() - start;
        longest = std::max(longest + GameRun::LongestFrame(1), GameRun::LongestFrame(120));
        state.SetIterationTime(longest);
        if (!engine::Scenes::FindObject("BenefitsPicture")) state.SkipWithError("the page is not there");
    }
}
BENCHMARK(LongestFrameOfTheClubsHomePage)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}
