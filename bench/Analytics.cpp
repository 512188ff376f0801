// What an event costs the frame in which it is reported, from the game's call to the request on its way.
#include <benchmark/benchmark.h>
#include <httplib.h>

#include <thread>

#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/settings/Settings.h"
#include "engine/time/Time.h"
#include "quillory/analytics/events/BasePackageConnector.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/analytics/QuilPulse.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/base/saved_data/SavedData.h"

namespace {

using Quillory::QuilPulsePackage::QuilPulseWrapper;

/// A service that wants every event and answers none.
class HangingService {
public:
    HangingService() {
        setenv("no_proxy", "*", 1);
        const std::string address =
            "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        server.Get("/api/v1/config", [address](const auto&, httplib::Response& response) {
            response.set_content(
                R"({"trackingEndpoint":")" + address + R"(/events","customEventsEnabled":true,)" +
                    R"("maxSessionLength":1e9,"defaultEvents":[],)" +
                    R"("customEvents":[{"ev":"Gameplay","en":true,"mts":-1,"mp":-1,"p":1}]})",
                "application/json");
        });
        server.Post("/events",
                    [](const auto&, auto&) { std::this_thread::sleep_for(std::chrono::hours(1)); });
        engine::Settings::Replace("analytics_url", address);
        std::thread([this] { server.listen_after_bind(); }).detach();
    }

private:
    httplib::Server server;
};

void ReportAnEvent(benchmark::State& state) {
    new HangingService;  // as long as the program
    engine::Time::SetStepped(true);
    Quillory::SavedData::Init(false);
    Quillory::ABTesting::state = Quillory::ABTesting::STATE_DISABLED;
    Quillory::MainThreadExecutor::Init();
    Quillory::QuilPulsePackage::BasePackageConnector::Init();
    engine::SceneObject::Create("QuilTools").Add<Quillory::QuilTools>();
    engine::SceneObject::Create("Service").Add<QuilPulseWrapper>();
    while (!QuilPulseWrapper::IsInitialized()) engine::Frame::Run(1 / 60.0);

    for (auto _ : state) {
        Quillory::QuilPulse::TrackEvent("Gameplay", "Level started", "1", "00:00:30", 42);
        engine::Frame::Run(1 / 60.0);
    }
}
BENCHMARK(ReportAnEvent)->Unit(benchmark::kMicrosecond)->Iterations(500);

}
