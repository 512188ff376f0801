#include "Server.h"

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "Clock.h"

namespace publisher {

namespace {

/// One that never answers keeps its thread.
constexpr int ThreadCount = 64;
constexpr std::size_t MostReceived = 20'000;

std::string WithAddress(std::string text, const std::string& address) {
    constexpr std::string_view mark = "{address}";
    for (std::size_t at = 0; (at = text.find(mark, at)) != text.npos; at += address.size())
        text.replace(at, mark.size(), address);
    return text;
}

std::string Now() {
    const std::time_t now = std::time(nullptr);
    std::tm parts{};
    char text[32];
    std::strftime(text, sizeof text, "%H:%M:%S", localtime_r(&now, &parts));
    return text;
}

/// Files of a form are only named.
std::string BodyOf(const Request& request) {
    std::string body = request.body;
    for (const auto& [field, file] : request.files)
        body += field + ": " + file.filename + ", " + std::to_string(file.content.size()) + " bytes\n";
    return body;
}

std::string Escaped(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        if (c == '<') {
            escaped += "&lt;";
        } else if (c == '&') {
            escaped += "&amp;";
        } else {
            escaped += c;
        }
    }
    return escaped;
}

}

std::string House::Document(const std::string& path) const {
    std::ifstream file(std::string(DOCUMENTS "/") + path, std::ios::binary);
    if (!file) throw std::runtime_error("There is no document " + path);
    std::ostringstream text;
    text << file.rdbuf();
    return WithAddress(text.str(), address);
}

Server::Server() {
    const int port = server.bind_to_any_port("127.0.0.1");
    if (port <= 0) throw std::runtime_error("There is no free port");
    address = "http://127.0.0.1:" + std::to_string(port);
    server.new_task_queue = [] { return new httplib::ThreadPool(ThreadCount); };
    server.set_keep_alive_max_count(1);
}

std::string Server::Settings() const {
    Json all{{"network", "on"}};
    for (const Service& service : Offered::All()) all.update(Read(WithAddress(service.settings, address)));
    return Write(all, 2) + "\n";
}

void Server::Serve(Store& kept) {
    store = &kept;
    server.Get("/", [this](const Request&, Response& response) { Show(response); });
    server.Get("/publisher/received",
               [this](const Request& request, Response& response) { List(request, response); });
    server.Post("/publisher/mishaps",
                [this](const Request& request, Response& response) { PlanMishap(request, response); });
    server.Post("/publisher/clock", [](const Request& request, Response&) {
        Clock::Pass(std::atol(request.get_param_value("seconds").c_str()));
    });
    for (const Service& service : Offered::All()) {
        // Another publisher may start with the same store.
        store->Prepare(("BEGIN IMMEDIATE;" + service.tables + ";COMMIT;").c_str());
        for (const Route& route : service.routes) Add(route);
    }
    for (const char* method : {"GET", "POST"})
        Add({method, ".*", [](const Request&, Response& response, const House&) { response.status = 404; }});
    server.listen_after_bind();
}

void Server::Add(const Route& route) {
    const auto answer = [this, answer = route.answer, isSecret = route.isSecret](const Request& request,
                                                                                 Response& response) {
        Remember(request, isSecret);
        mishaps.Answer(request, response, [&] {
            try {
                answer(request, response, House{*store, address});
            } catch (const std::exception& error) {
                response.status = 500;
                response.set_content(error.what(), "text/plain");
            }
        });
    };
    if (route.method == "GET") {
        server.Get(route.path, answer);
    } else {
        server.Post(route.path, answer);
    }
}

void Server::Remember(const Request& request, bool isSecret) {
    Received one{.time = Now(), .method = request.method, .path = request.path};
    if (!isSecret) {
        one.query = request.target.substr(std::min(request.target.find('?'), request.target.size()));
        one.type = request.get_header_value("Content-Type");
        one.body = BodyOf(request);
    }
    const std::lock_guard lock(mutex);
    received.push_back(std::move(one));
    if (received.size() > MostReceived) received.pop_front();
}

void Server::List(const Request& request, Response& response) {
    const std::string beginning = request.get_param_value("path");
    Json list = Json::array();
    const std::lock_guard lock(mutex);
    for (const Received& one : received)
        if (one.path.starts_with(beginning))
            list.push_back({{"time", one.time},
                            {"method", one.method},
                            {"path", one.path},
                            {"query", one.query},
                            {"type", one.type},
                            {"body", one.body}});
    Answer(response, list);
}

void Server::Show(Response& response) {
    std::string page =
        "<!doctype html><meta charset=utf-8><title>The publisher's side</title>"
        "<style>body{font:15px sans-serif;margin:2em}td{vertical-align:top;padding:.3em 1em .3em 0}"
        "pre{margin:0;white-space:pre-wrap;word-break:break-all}</style>"
        "<h1>What the game has sent</h1>"
        "<p><a href='/club/letters'>Letters to parents</a></p><table>";
    const std::lock_guard lock(mutex);
    for (auto one = received.rbegin(); one != received.rend(); ++one)
        page += "<tr><td>" + one->time + "<td>" + one->method + "<td><pre>" +
                Escaped(one->path + one->query) + "\n" + Escaped(one->body) + "</pre>";
    response.set_content(page + "</table>", "text/html; charset=utf-8");
}

void Server::PlanMishap(const Request& request, Response& response) {
    const auto field = [&](const char* name, const std::string& fallback) {
        return request.has_param(name) ? request.get_param_value(name) : fallback;
    };
    try {
        Mishap mishap;
        mishap.path = field("path", "/");
        mishap.about = field("about", "");
        mishap.kind = Mishap::KindNamed(field("kind", "well"));
        mishap.seconds = std::stod(field("seconds", std::to_string(mishap.seconds)));
        mishap.status = std::stoi(field("status", std::to_string(mishap.status)));
        mishap.body = field("body", mishap.body);
        mishap.times = std::stoi(field("times", std::to_string(mishap.times)));
        mishaps.Plan(std::move(mishap));
    } catch (const std::exception& error) {
        response.status = 400;
        return response.set_content(error.what(), "text/plain");
    }
    Json list = Json::array();
    for (const Mishap& planned : mishaps.Planned())
        list.push_back(
            {{"path", planned.path}, {"kind", Mishap::NameOf(planned.kind)}, {"times", planned.times}});
    Answer(response, list);
}

}
