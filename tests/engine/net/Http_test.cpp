#include "engine/net/Http.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/objects/Frame.h"
#include "engine/time/BackgroundWork.h"

using namespace engine;
using namespace std::chrono_literals;
using testing::HasSubstr;

namespace {

/// A server of this test alone. It answers as each test tells it to.
class Requests : public testing::Test {
protected:
    Requests() {
        setenv("no_proxy", "*", 1);
        const int port = server.bind_to_any_port("127.0.0.1");
        server.set_keep_alive_max_count(1);
        address = "http://127.0.0.1:" + std::to_string(port);
        server.Get("/hello", [](const auto& request, auto& response) {
            response.set_header("X-Name", "tray");
            response.set_content("hello " + request.get_header_value("User"), "text/plain");
        });
        server.Get("/missing", [](const auto&, auto& response) {
            response.status = 404;
            response.set_content("{\"reason\":\"gone\"}", "application/json");
        });
        server.Get("/moved", [](const auto&, auto& response) { response.set_redirect("/hello"); });
        server.Get("/trap",
                   [](const auto&, auto& response) { response.set_redirect("file:///etc/hostname"); });
        server.Get("/half", [](const auto&, auto& response) {
            response.set_content_provider(1000, "text/plain",
                                          [](std::size_t, std::size_t, httplib::DataSink& sink) {
                                              sink.write("half", 4);
                                              return false;
                                          });
        });
        server.Get("/endless", [this](const auto&, auto& response) {
            response.set_chunked_content_provider("video/mp4", [this](std::size_t, httplib::DataSink& sink) {
                const std::string part(65536, 'x');
                return !isOver && sink.write(part.data(), part.size());
            });
        });
        server.Get("/announced/([0-9]+)", [this](const auto& request, auto& response) {
            response.set_content_provider(std::stoul(request.matches[1]), "application/zip",
                                          [this](std::size_t, std::size_t, httplib::DataSink& sink) {
                                              sink.write("PK", 2);
                                              while (!isOver) std::this_thread::sleep_for(5ms);
                                              return false;
                                          });
        });
        // The server packs texts.
        server.Get("/bomb", [](const auto&, auto& response) {
            response.set_content(std::string(30'000'000, ' '), "text/plain");
        });
        server.Get("/silence", [this](const auto&, auto&) {
            while (!isOver) std::this_thread::sleep_for(5ms);
        });
        server.Get("/slow", [](const auto&, auto& response) {
            std::this_thread::sleep_for(300ms);
            response.set_content("at last", "text/plain");
        });
        server.Post("/echo", [](const httplib::Request& request, auto& response) {
            std::string text = request.get_header_value("Content-Type") + "|" + request.body;
            for (const auto& [name, part] : request.files)
                text = name + "|" + part.filename + "|" + part.content_type + "|" + part.content;
            response.set_content(text, "text/plain");
        });
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::sleep_for(1ms);
    }
    ~Requests() override {
        isOver = true;
        server.stop();
        thread.join();
    }

    static HttpRequest Await(HttpRequest request) {
        while (!request.IsDone()) {
            Frame::Run(1 / 60.0);
            std::this_thread::sleep_for(1ms);
        }
        return request;
    }

    httplib::Server server;
    std::string address;
    std::atomic<bool> isOver = false;
    std::thread thread;
};

}

TEST_F(Requests, AnAnswerHasItsBodyAndHeaders) {
    const auto answer = Await(Http::Get(address + "/hello", {.headers = {{"User", "Ada\r\nEvil: 1"}}}));
    EXPECT_EQ(answer.Outcome(), HttpOutcome::Success);
    EXPECT_EQ(answer.Body(), "hello AdaEvil: 1");
    EXPECT_EQ(answer.Header("x-name"), "tray");
    EXPECT_EQ(answer.Header("x-nam"), "");
}

TEST_F(Requests, WhatIsPostedArrivesAsItWasMeant) {
    const std::string url = address + "/echo";
    EXPECT_EQ(Await(Http::PostForm(url, {{"b", "1 &"}, {"a", "ä"}, {"b", "2"}})).Body(),
              "application/x-www-form-urlencoded|b=1%20%26&a=%C3%A4&b=2");
    EXPECT_EQ(Await(Http::Post(url, "{\"a\":1}", "application/json")).Body(), "application/json|{\"a\":1}");
    const std::string zip("PK\0\1", 4);
    EXPECT_EQ(Await(Http::PostFile(url, {"level", "level.zip", "application/zip", zip})).Body(),
              "level|level.zip|application/zip|" + zip);
}

TEST_F(Requests, EveryFailureHasItsOutcome) {
    const struct {
        std::string url;
        HttpOutcome outcome;
        std::string error;
        std::string body;
        int status = 0;
    } cases[] = {
        {address + "/moved", HttpOutcome::Success, "", "hello ", 200},
        {address + "/missing", HttpOutcome::ProtocolError, "status 404", "{\"reason\":\"gone\"}", 404},
        {address + "/half", HttpOutcome::ConnectionError, " bytes ", "half", 200},
        {address + "/silence", HttpOutcome::ConnectionError, "too slow", ""},
        {address + "/trap", HttpOutcome::ConnectionError, "\"file\"", "", 302},
        {"http://127.0.0.1:1/", HttpOutcome::ConnectionError, "connect", ""},
        {"file:///etc/hostname", HttpOutcome::ConnectionError, "\"file\"", ""},
        {"", HttpOutcome::ConnectionError, "URL", ""},
    };
    std::vector<HttpRequest> requests;
    for (const auto& expected : cases) requests.push_back(Http::Get(expected.url, {.maximumSilence = 1}));
    for (std::size_t i = 0; i < requests.size(); ++i) {
        const HttpRequest answer = Await(requests[i]);
        EXPECT_EQ(answer.Outcome(), cases[i].outcome) << cases[i].url;
        EXPECT_THAT(answer.Error(), HasSubstr(cases[i].error)) << cases[i].url;
        EXPECT_EQ(answer.Body(), cases[i].body) << cases[i].url;
        EXPECT_EQ(answer.Status(), cases[i].status) << cases[i].url;
    }
}

TEST_F(Requests, ASlowAnswerIsAwaitedUnlessThereIsATimeout) {
    const auto patient = Http::Get(address + "/slow");
    const auto hasty = Http::Get(address + "/slow", {.timeout = 0.05});
    EXPECT_EQ(Await(hasty).Outcome(), HttpOutcome::ConnectionError);
    EXPECT_FALSE(patient.IsDone());
    EXPECT_EQ(Await(patient).Body(), "at last");
}

TEST_F(Requests, AnAnswerThatIsTooLargeIsGivenUp) {
    const auto file = DataFolder::Persistent() / "film";
    // The second one says so before it comes.
    for (const char* path : {"/endless", "/announced/150000000", "/bomb"}) {
        for (const auto& where : {std::filesystem::path(), file}) {
            const auto answer = Await(Http::Get(address + path, {.file = where, .maximumSize = 20'000'000}));
            EXPECT_EQ(answer.Outcome(), HttpOutcome::DataError) << path;
            EXPECT_THAT(answer.Error(), HasSubstr("more than 20000000 bytes")) << path;
            EXPECT_EQ(answer.Body(), "");
            EXPECT_FALSE(std::filesystem::exists(file));
        }
    }
}

TEST_F(Requests, OnlyACompleteAnswerBecomesAFile) {
    const auto file = DataFolder::Persistent() / "banner";
    Files::Write(file, "old");
    for (const char* path : {"/half", "/missing"}) {
        EXPECT_FALSE(Await(Http::Get(address + path, {.file = file})).HasSucceeded());
        EXPECT_EQ(Files::Read(file), "old");
    }
    EXPECT_EQ(Await(Http::Get(address + "/missing", {.file = file})).Body(), "{\"reason\":\"gone\"}");
    EXPECT_TRUE(Await(Http::Get(address + "/hello", {.file = file})).HasSucceeded());
    EXPECT_EQ(Files::Read(file), "hello ");
    EXPECT_THAT(Files::List(DataFolder::Persistent()), testing::ElementsAre(file));

    const auto lost = Await(Http::Get(address + "/hello", {.file = "/nowhere/banner"}));
    EXPECT_EQ(lost.Outcome(), HttpOutcome::StorageError);
    EXPECT_THAT(lost.Error(), HasSubstr("[/nowhere/banner]"));
    constexpr std::uint64_t Petabyte = 1'000'000'000'000'000;
    const auto gigantic = Await(Http::Get(address + "/announced/" + std::to_string(Petabyte),
                                          {.file = file, .maximumSize = 2 * Petabyte}));
    EXPECT_EQ(gigantic.Outcome(), HttpOutcome::StorageError);
    EXPECT_THAT(gigantic.Error(), HasSubstr("no room"));
}

TEST_F(Requests, AnswersReachTasksOnTheMainThreadAtTheStartOfAFrame) {
    std::string heard;
    const auto ask = [&](std::string url) -> Task<> {
        const HttpRequest answer = co_await Http::Get(url);
        EXPECT_TRUE(IsMainThread());
        heard = answer.Text();
    };
    const Task<> task = ask(address + "/hello");
    std::this_thread::sleep_for(100ms);
    EXPECT_TRUE(IsWorkUnderWay());
    EXPECT_EQ(heard, "");
    while (!task.IsDone()) Frame::Run(1 / 60.0);
    EXPECT_EQ(heard, "hello ");
    EXPECT_FALSE(IsWorkUnderWay());
}

TEST_F(Requests, RequestsStartFromAnyThreadAndNeedNobodyToWait) {
    std::atomic<int> count = 0;
    server.Get("/count", [&](const auto&, auto&) { ++count; });
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i)
        threads.emplace_back([&] {
            for (int k = 0; k < 5; ++k) Http::Get(address + "/count");
        });
    for (auto& starter : threads) starter.join();
    while (IsWorkUnderWay()) Frame::Run(1 / 60.0);
    EXPECT_EQ(count, 40);
}

TEST_F(Requests, ADisposedRequestEndsAndADisposedAnswerIsEmpty) {
    auto request = Http::Get(address + "/silence");
    request.Dispose();
    EXPECT_EQ(Await(request).Error(), "The request was given up");
    request = Await(Http::Get(address + "/hello"));
    request.Dispose();
    EXPECT_EQ(request.Body(), "");
}

TEST(FileUrl, ReadsOnlyWhatTheGameStored) {
    const auto picture = DataFolder::Persistent() / "a picture.png";
    Files::Write(picture, "PNG");
    EXPECT_EQ(ReadFileUrl("file://" + picture.native()), "PNG");
    EXPECT_EQ(ReadFileUrl("file://" + (DataFolder::Get() / "../../../etc/hostname").native()), std::nullopt);
    EXPECT_EQ(ReadFileUrl("file:///etc/hostname"), std::nullopt);
    EXPECT_EQ(ReadFileUrl("http://example.invalid"), std::nullopt);
}
