#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/files/Json.h"

namespace BrowserPlugin {

class PipedProgram;

/// A browser without a window, with a fresh profile and a thread of the game's that talks to it. It ends with
/// the game, however that ends.
class BrowserProcess {
public:
    /// Hears everything on the browser's thread.
    class Listener {
    public:
        virtual ~Listener() = default;
        /// A session is a page.
        virtual void OnEvent(const std::string& session, std::string_view name,
                             const engine::Json& values) = 0;
        /// The browser did not start, or has ended before its time. Nothing else will come.
        virtual void OnLost(const std::string& reason) = 0;
    };
    using Answer = std::function<void(const engine::Json& result)>;

    /// `pixelsPerUnit` is how much finer the screen is than what pages count in.
    explicit BrowserProcess(float pixelsPerUnit);
    /// Returns when the browser has ended, which can take a while.
    ~BrowserProcess();
    BrowserProcess(const BrowserProcess&) = delete;
    BrowserProcess& operator=(const BrowserProcess&) = delete;

    /// Runs work on the browser's thread, in the order of posting. From any thread.
    void Post(std::function<void()> work);

    // --- on the browser's thread
    void AddListener(std::weak_ptr<Listener> listener);
    /// Without a session it is meant for the browser itself. What fails is answered with nothing.
    void Send(const std::string& session, std::string_view method, engine::Json parameters = {},
              Answer answer = {});

private:
    void Run();
    void Start();
    /// False when it is time to end.
    bool RunPosted();
    void WaitForNews() const;
    void Read();
    void Write();
    void Hear(std::string_view message);
    void Lose(const std::string& reason);
    void Tell(const std::function<void(Listener&)>& tell);

    const float pixelsPerUnit;
    const int news;

    std::mutex mutex;
    std::vector<std::function<void()>> posted;
    bool isEnding = false;

    // The thread's own.
    std::filesystem::path profile;
    std::unique_ptr<PipedProgram> program;
    std::vector<std::weak_ptr<Listener>> listeners;
    std::map<std::int64_t, Answer> answers;
    std::int64_t lastNumber = 0;
    std::string received;
    std::string unsent;

    std::thread thread;
};

}
