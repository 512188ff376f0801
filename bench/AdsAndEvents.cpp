// What the publisher's side costs the frames of the game while his servers hang.
#include <benchmark/benchmark.h>
#include <httplib.h>

#include <algorithm>
#include <thread>

#include "engine/files/Json.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Settings.h"
#include "engine/time/Time.h"
#include "GameRun.h"
#include "quillory/ads/quil_ads/QuilAdsWrapper.h"
#include "quillory/analytics/events/BasePackageConnector.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/analytics/QuilPulse.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"

namespace {

using namespace std::chrono_literals;
using Quillory::AdData;
using Quillory::AdServices;
using Quillory::QuilPulsePackage::QuilPulseWrapper;

/// They want every event, and answer nothing else.
class HangingServers {
public:
    HangingServers() {
        setenv("no_proxy", "*", 1);
        server.new_task_queue = [] { return new httplib::ThreadPool(32); };
        const std::string address =
            "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        server.Get("/analytics/api/v1/config", [address](const auto&, httplib::Response& response) {
            response.set_content(
                R"({"trackingEndpoint":")" + address + R"(/events","customEventsEnabled":true,)" +
                    R"("maxSessionLength":1e9,"defaultEvents":[],)" +
                    R"("customEvents":[{"ev":"Gameplay","en":true,"mts":-1,"mp":-1,"p":1}]})",
                "application/json");
        });
        const auto hang = [](const auto&, auto&) { std::this_thread::sleep_for(1h); };
        server.Get(".*", hang);
        server.Post(".*", hang);
        engine::Settings::Replace("analytics_url", address + "/analytics");
        for (const char* other : {"club_config_url", "club_functions_url", "error_report_url"})
            engine::Settings::Replace(other, address);
        std::thread([this] { server.listen_after_bind(); }).detach();
    }

private:
    httplib::Server server;
};

engine::Ref<engine::SceneObject> services;

/// With the packaged configuration, once for the benchmarks of this file.
void StartServices() {
    static bool isStarted = [] {
        new HangingServers;  // as long as the program
        engine::Time::SetStepped(true);
        engine::Settings::Replace("config_urls", engine::Json::Items());
        engine::Settings::Replace("house_ads_load_seconds", 0);
        Quillory::Ads::QuilAdsWrapper::Register();
        Quillory::ISAdsQualitySdkWrapper::Init();
        Quillory::QuilPulsePackage::BasePackageConnector::Init();
        Quillory::MainThreadExecutor::Init();
        services = Instantiate(engine::Templates::Load("quillory/services"));
        while (!QuilPulseWrapper::IsInitialized() || AdServices::state != AdServices::STATE_ENABLED) {
            engine::Frame::Run(GameRun::Step);
            std::this_thread::sleep_for(1ms);
        }
        return true;
    }();
    benchmark::DoNotOptimize(isStarted);
}

void ReportEvent() {
    Quillory::QuilPulse::TrackEvent({.eventName = "Gameplay",
                                     .category = "Level started",
                                     .action = "1",
                                     .label = "00:00:30",
                                     .value = 42});
}

/// From the game's call to the request on its way.
void ReportAnEvent(benchmark::State& state) {
    StartServices();
    for (auto _ : state) {
        ReportEvent();
        engine::Frame::Run(GameRun::Step);
    }
}
BENCHMARK(ReportAnEvent)->Unit(benchmark::kMicrosecond)->Iterations(200);

/// Of the own network, whose library reads films and templates.
std::vector<std::shared_ptr<AdData>> OwnAds() {
    std::vector<std::shared_ptr<AdData>> ads;
    std::ranges::copy_if(AdServices::unique_ads, std::back_inserter(ads), [](const auto& ad) {
        return ad->ad_network_id == Quillory::AdService::SERVICE_QUILADS;
    });
    return ads;
}

bool IsLoaded(const std::shared_ptr<AdData>& ad) {
    return ad->state == AdData::STATE_LOADED;
}

/// Of all frames from the first request to the last ad, with an event among them.
void LongestFrameWhileAdsLoad(benchmark::State& state) {
    StartServices();
    const auto ads = OwnAds();
    for (auto _ : state) {
        for (const auto& ad : ads) {
            ad->state = AdData::STATE_EMPTY;
            ad->attempt = 0;
            ad->preload_timeout = 0;
        }
        ReportEvent();
        double longest = 0;
        while (!std::ranges::all_of(ads, &IsLoaded)) {
            longest = std::max(longest, GameRun::LongestFrame(1));
            std::this_thread::sleep_for(1ms);
        }
        state.SetIterationTime(longest);
    }
    services->DestroyNow();  // other benchmarks have their own
}
BENCHMARK(LongestFrameWhileAdsLoad)->UseManualTime()->Iterations(20)->Unit(benchmark::kMillisecond);

}
