#include "quillory/base/config/AppConfig.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <thread>

#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"
#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/base/saved_data/SavedData.h"
#include "Quoted.h"

using engine::Files;
using engine::Json;
using engine::Settings;
using namespace Quillory;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

std::filesystem::path CacheFile() {
    return engine::DataFolder::Persistent() / "app_config.json";
}

std::string Document(const std::string& country) {
    return R"({"info":{"bundle_id":"com.quillory.app.test","production_app_id":"77","country":")" + country +
           R"("},"unknown":{"key":[1]},"settings":{"ads_enabled":true}})";
}

/// The game with a server of the test's own. Each mirror is a folder of that server.
class Configuration : public engine::Stage {
protected:
    Configuration() {
        setenv("no_proxy", "*", 1);
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        server.set_keep_alive_max_count(1);
        server.Get("/sound/.*", [this](const httplib::Request& request, httplib::Response& response) {
            soundRequest = request.target;
            response.set_content(Document("SE"), "application/json");
        });
        server.Get("/apology/.*", [](const auto&, httplib::Response& response) {
            response.status = 500;
            response.set_content(R"({"error":"come back later"})", "application/json");
        });
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::sleep_for(1ms);

        Settings::Replace("network", "on");
        Settings::Replace("production_app_id", "12");
        root.Add<FileWrapper>();
        SavedData::Init(false);
        ISAdsQualitySdkWrapper::Init();
    }
    ~Configuration() override {
        isOver = true;
        server.stop();
        thread.join();
    }

    void UseMirrors(std::initializer_list<const char*> folders) const {
        Json::Items urls;
        for (const std::string folder : folders) urls.emplace_back(address + "/" + folder + "/");
        Settings::Replace("config_urls", urls);
    }
    static void RunFrame() {
        engine::Frame::Run(1 / 60.0);
        AppConfig::Update();
    }
    /// Not faster than the server can answer.
    static void RunUntil(int state) {
        while (AppConfig::state != state) {
            RunFrame();
            std::this_thread::sleep_for(1ms);
        }
    }
    static std::string Cached() {
        engine::FinishBackgroundWork();
        return Files::Read(CacheFile()).value_or("");
    }

    httplib::Server server;
    std::string address;
    std::string soundRequest;
    std::atomic<bool> isOver = false;
    std::thread thread;
};

}

TEST_F(Configuration, ComesFromTheFirstMirrorWithASoundOne) {
    server.Get("/half/.*", [](const auto&, httplib::Response& response) {
        const auto breakOff = [](std::size_t, std::size_t, httplib::DataSink& sink) {
            sink.write(Document("DE").data(), 50);
            return false;
        };
        response.set_content_provider(1000, "application/json", breakOff);
    });
    server.Get("/page/.*", [](const auto&, httplib::Response& response) {
        response.set_content("<html>Welcome to our hotel</html>", "text/html");
    });
    server.Get("/endless/.*", [this](const auto&, httplib::Response& response) {
        response.set_chunked_content_provider("video/mp4", [this](std::size_t, httplib::DataSink& sink) {
            const std::string part = "{" + std::string(65536, ' ');
            return !isOver && sink.write(part.data(), part.size());
        });
    });
    server.Get("/odd/.*", [](const auto&, httplib::Response& response) {
        response.set_content(R"({"info":{"country":"DE"},"settings":{"first_ad_delay":"soon"}})",
                             "application/json");
    });
    server.Get("/moved/(.*)", [](const httplib::Request& request, httplib::Response& response) {
        response.set_redirect("/sound/" + request.matches[1].str());
    });
    UseMirrors({"half", "page", "apology", "odd", "missing", "endless", "moved", "never asked"});

    std::vector<int> states;
    AppConfig::OnStateChanged.Add(engine::Forever, [&](int state) { states.push_back(state); });
    AppConfig::Init();
    RunUntil(AppConfig::STATE_LOADED);
    EXPECT_EQ(AppConfig::info->country, "SE");
    EXPECT_EQ(AppConfig::production_app_id, "77");
    EXPECT_EQ(AppConfig::settings->ad_reward_time, 10) << "which the document does not name";
    EXPECT_EQ(Cached(), Document("SE"));
    EXPECT_THAT(states, ElementsAre(AppConfig::STATE_LOADED));
}

TEST_F(Configuration, DoesNotWaitForASilentMirrorNorHearItsLateReply) {
    const auto mayReply = std::make_shared<std::atomic<bool>>(false);
    server.Get("/silent/.*", [this, mayReply](const auto&, httplib::Response& response) {
        while (!*mayReply && !isOver) std::this_thread::sleep_for(1ms);
        response.set_content(Document("DE"), "application/json");
    });
    UseMirrors({"silent", "sound"});
    AppConfig::Init();
    RunUntil(AppConfig::STATE_LOADED);
    EXPECT_GT(engine::Time::RealNow(), 29.9);
    EXPECT_LT(engine::Time::RealNow(), 45);
    EXPECT_EQ(soundRequest, "/sound/com.quillory.app.quilspark.android.json?lang=en&production_app_id=12");

    *mayReply = true;
    while (engine::IsWorkUnderWay()) RunFrame();
    EXPECT_EQ(AppConfig::info->country, "SE");
    EXPECT_EQ(Cached(), Document("SE"));
}

TEST_F(Configuration, OfTheLastRunOutlivesServersThatApologise) {
    Files::Write(CacheFile(), Document("NO"));
    UseMirrors({"apology", "apology"});
    AppConfig::Init();
    RunUntil(AppConfig::STATE_LOADED);
    EXPECT_EQ(AppConfig::info->country, "NO");
    EXPECT_EQ(Cached(), Document("NO"));
}

TEST_F(Configuration, IsThereWithinTwoFramesWithoutANetwork) {
    Files::Write(CacheFile(), Document("NO").substr(0, 50));
    Settings::Replace("network", "off");
    AppConfig::Init();
    RunFrame();
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_LOADING);
    RunFrame();
    EXPECT_EQ(AppConfig::state, AppConfig::STATE_LOADED) << "with the copy packed with the game";
    EXPECT_EQ(AppConfig::info->country, "XX");
}

/// Played by a copy of this program that has nothing but its settings packed with it.
TEST_F(Configuration, IsLookedForEveryHalfMinuteWhenNoSourceHasOne) {
    if (engine::ReadPackagedText("app_config.android")) {
        const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
        const std::filesystem::path folder = program.native() + "-without-configuration";
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder / "content/assets");
        std::filesystem::copy(engine::AssetsFolder() / "settings.json", folder / "content/assets");
        std::filesystem::create_hard_link(program, folder / "game");
        EXPECT_EQ(std::system((Quoted(folder / "game") + " --gtest_filter=*EveryHalfMinute*").c_str()), 0);
        std::filesystem::remove_all(folder);
        return;
    }

    std::atomic<int> asked = 0;
    server.Get("/tired/.*", [&](const auto&, httplib::Response& response) {
        response.set_content(++asked < 3 ? "Not now" : Document("FI"), "application/json");
    });
    UseMirrors({"tired"});
    std::vector<int> states;
    AppConfig::OnStateChanged.Add(engine::Forever, [&](int state) { states.push_back(state); });
    AppConfig::Init();
    RunUntil(AppConfig::STATE_LOADED);
    EXPECT_THAT(states,
                ElementsAre(AppConfig::STATE_FAILED, AppConfig::STATE_LOADING, AppConfig::STATE_FAILED,
                            AppConfig::STATE_LOADING, AppConfig::STATE_LOADED));
    EXPECT_GT(engine::Time::RealNow(), 59.9);
    EXPECT_LT(engine::Time::RealNow(), 75);
}

TEST(PublishingAccount, FollowsFromTheBundleIdentifier) {
    const struct {
        const char* bundle_id;
        int account;
        const char* postfix;
    } cases[] = {
        {"com.quillory.app.quilspark.full", AppConfig::ACCOUNT_QUILLORY, ".full"},
        {"com.bramblekin.farm", AppConfig::ACCOUNT_BRAMBLEKIN, ".farm"},
        {"com.corvallo", AppConfig::ACCOUNT_CORVALLO, ".corvallo"},
        {"games.marrowind.x", AppConfig::ACCOUNT_MARROWIND, ".x"},
        {"org.example", AppConfig::ACCOUNT_QUILLORY, ".example"},
    };
    for (const auto& expected : cases) {
        Settings::Replace("bundleId", expected.bundle_id);
        AppConfig::Init();
        EXPECT_EQ(AppConfig::account, expected.account) << expected.bundle_id;
        EXPECT_EQ(AppConfig::bundle_id_postfix, expected.postfix);
    }
}
