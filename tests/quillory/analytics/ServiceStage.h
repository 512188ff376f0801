#pragma once
#include <gmock/gmock.h>

#include <functional>
#include <thread>

#include "engine/Stage.h"
#include "publisher/LocalPublisher.h"
#include "quillory/analytics/events/BasePackageConnector.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/config/ConfigHands.h"

namespace Quillory::QuilPulsePackage {

/// The analytics package with the publisher's servers on this machine.
class ServiceStage : public engine::Stage {
protected:
    ServiceStage() {
        engine::Log::OnMessage.Add(engine::Forever,
                                   [this](const engine::LogMessage& message) { log += message.text + "\n"; });
        publisher.LayOverSettings();
        ConfigHand::own.app_id = engine::Settings::Text("app_id");
        SavedData::Init(false);
        MainThreadExecutor::Init();
        BasePackageConnector::Init();
    }
    ~ServiceStage() override { engine::Log::OnMessage.Clear(); }

    /// What the service answers instead of its own configuration. `entries` are the default events.
    void Configure(const std::string& entries, const std::string& others = {}) const {
        publisher.Plan(
            "/analytics/api", "wrong",
            {{"status", "200"},
             {"body", R"({"country":"LT","trackingEndpoint":")" + publisher.Address() +
                          R"(/analytics/events","defaultEventsEnabled":true,"customEventsEnabled":true,)" +
                          R"("maxSessionLength":600,"platformId":1,"timestamp":1000000,)" + others +
                          R"("defaultEvents":[)" + entries + "]}"}});
    }
    void Start() {
        engine::SceneObject::Create("QuilTools").Add<QuilTools>();
        root.Add<QuilPulseWrapper>();
    }
    /// False when it has not come about in ten seconds.
    static bool RunUntil(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 5000; ++frame) {
            if (condition()) return true;
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return false;
    }
    /// Waits for so many bodies.
    std::vector<std::string> Bodies(std::size_t count) {
        std::vector<std::string> bodies;
        RunUntil([&] {
            bodies.clear();
            for (const engine::Json& request : publisher.Received("/analytics/events"))
                bodies.push_back(request.Find("body")->AsText());
            return bodies.size() >= count;
        });
        return bodies;
    }

    LocalPublisher publisher;
    std::string log;
};

}
