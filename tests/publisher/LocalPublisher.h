#pragma once
#include <httplib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cctype>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/files/Json.h"
#include "engine/settings/Settings.h"

/// The publisher's servers as a program of their own, for one test. It starts with nothing in its store.
class LocalPublisher {
public:
    LocalPublisher() {
        setenv("no_proxy", "*", 1);
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("There is no pipe");
        program = fork();
        if (program == 0) {
            dup2(ends[1], STDOUT_FILENO);
            close(ends[0]);
            const std::string path = std::filesystem::canonical("/proc/self/exe").parent_path() / "publisher";
            execl(path.c_str(), "publisher", nullptr);
            _exit(127);
        }
        close(ends[1]);
        settings = ReadSettings(ends[0]);
        close(ends[0]);
        address = settings.Find("analytics_url")->AsText();
        address.resize(address.rfind('/'));
    }
    ~LocalPublisher() { PullThePlug(); }
    LocalPublisher(const LocalPublisher&) = delete;

    /// "http://127.0.0.1:40123".
    const std::string& Address() const { return address; }
    /// What leads a game here.
    const engine::Json& Settings() const { return settings; }
    void LayOverSettings() const {
        for (const auto& [key, value] : settings.AsObject()) engine::Settings::Replace(key, value);
    }

    /// Everything that came to addresses that begin like this, with `path`, `query` and `body`.
    std::vector<engine::Json> Received(const std::string& path) const {
        const auto answer = httplib::Client(address).Get("/publisher/received?path=" + path);
        return answer ? engine::Json::Parse(answer->body).AsList() : std::vector<engine::Json>();
    }
    /// The privacy policy as parents get it, on one line, so that its words can be looked for.
    std::string Policy() const {
        const auto page = httplib::Client(address).Get("/privacy_policy");
        std::string line;
        for (const char c : page->body)
            if (!std::isspace(static_cast<unsigned char>(c))) {
                line += c;
            } else if (!line.ends_with(' ')) {
                line += ' ';
            }
        return line;
    }
    /// "late", "wrong", "half", "never", "lost" or "well"; see `Mishap` of the publisher for the other
    /// fields.
    void Plan(const std::string& path, const std::string& kind, httplib::Params others = {}) const {
        others.emplace("path", path);
        others.emplace("kind", kind);
        const auto answer = httplib::Client(address).Post("/publisher/mishaps", others);
        if (!answer || answer->status != 200) throw std::runtime_error("This mishap cannot be planned");
    }
    /// For codes and tokens.
    void LetTimePass(int seconds) const {
        httplib::Client(address).Post("/publisher/clock",
                                      httplib::Params{{"seconds", std::to_string(seconds)}});
    }
    /// Nobody answers any more, and connections under way break off.
    void PullThePlug() {
        if (program <= 0) return;
        kill(program, SIGKILL);
        waitpid(program, nullptr, 0);
        program = 0;
    }

private:
    static engine::Json ReadSettings(int pipe) {
        std::string text;
        char part[4096];
        while (!text.ends_with("\n}\n\n")) {
            const ssize_t count = read(pipe, part, sizeof part);
            if (count <= 0) throw std::runtime_error("The publisher has not started");
            text.append(part, static_cast<std::size_t>(count));
        }
        return engine::Json::Parse(text);
    }

    pid_t program = 0;
    engine::Json settings;
    std::string address;
};
