#include "quillory/base/saved_data/ErrorReports.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <mutex>
#include <thread>

#include "engine/files/Json.h"
#include "engine/objects/Frame.h"
#include "engine/settings/Settings.h"
#include "engine/time/BackgroundWork.h"

using Quillory::ErrorReports;

TEST(ErrorReports, ReachTheServerAsTheyAreAndFiveTimesARun) {
    setenv("no_proxy", "*", 1);
    std::mutex mutex;
    std::vector<std::string> messages;
    httplib::Server server;
    server.Get("/v3/insert/temp_event", [&](const httplib::Request& request, httplib::Response&) {
        const std::lock_guard lock(mutex);
        EXPECT_EQ(request.get_param_value("bundle_id"), "com.quillory.app.quilspark");
        EXPECT_EQ(request.get_param_value("param1"), "saved_data_error_v2");
        messages.push_back(request.get_param_value("event_data"));
    });
    server.set_keep_alive_max_count(1);
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { server.listen_after_bind(); });
    engine::Settings::Replace("error_report_url", "http://127.0.0.1:" + std::to_string(port));

    ErrorReports::Reset();
    const std::string message = "Failed To read /data/a b&c=1 \"連\" 100%";
    for (int i = 0; i < 6; ++i) ErrorReports::Send(message);
    while (engine::IsWorkUnderWay()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        engine::Frame::Run(0.005);
    }
    server.stop();
    thread.join();
    EXPECT_THAT(messages, testing::AllOf(testing::SizeIs(5), testing::Each(message)));
}
