#include "quillory/base/browser/plugin/BrowserProcess.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <system_error>

#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "engine/settings/Settings.h"
#include "engine/text/Numbers.h"
#include "quillory/base/browser/plugin/PipedProgram.h"

using engine::Json;

namespace BrowserPlugin {

namespace {

/// Pages get a browser that keeps to itself: no updates, no reports, no questions, no windows of their own.
constexpr const char* Manners[] = {
    "--remote-debugging-pipe",
    "--block-new-web-contents",
    "--disable-background-networking",
    "--disable-component-update",
    "--disable-gpu",
    "--disable-quic",
    "--disable-sync",
    "--hide-scrollbars",
    "--no-first-run",
};
/// Room for a picture of the largest screen.
constexpr std::size_t LongestMessage = 16 << 20;

std::filesystem::path MakeProfile() {
    const auto profiles = engine::DataFolder::Get() / "native" / "browser";
    static std::once_flag isTidy;
    std::call_once(isTidy, [&] { engine::Files::Delete(profiles); });  // a game that was killed left its own
    const auto profile = profiles / engine::RandomIdentifier();
    std::filesystem::create_directories(profile);
    return profile;
}

}

BrowserProcess::BrowserProcess(float pixelsPerUnit)
    : pixelsPerUnit(pixelsPerUnit), news(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)), thread([this] { Run(); }) {}

BrowserProcess::~BrowserProcess() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    eventfd_write(news, 1);
    thread.join();
    close(news);
}

void BrowserProcess::Post(std::function<void()> work) {
    {
        const std::lock_guard lock(mutex);
        posted.push_back(std::move(work));
    }
    eventfd_write(news, 1);
}

void BrowserProcess::Run() {
    Start();
    while (RunPosted()) {
        if (program) Write();
        WaitForNews();
        if (program) Read();
    }
    program = nullptr;
    engine::Guarded("the browser's profile", [this] { engine::Files::Delete(profile); });
}

void BrowserProcess::Start() {
    try {
        profile = MakeProfile();
        std::vector<std::string> arguments{
            engine::Settings::Text("browser"), "--user-data-dir=" + profile.native(),
            "--force-device-scale-factor=" + engine::NumberText(pixelsPerUnit)};
        arguments.insert(arguments.end(), std::begin(Manners), std::end(Manners));
        if (geteuid() == 0) arguments.emplace_back("--no-sandbox");  // it has none for root
        program = std::make_unique<PipedProgram>(arguments);
    } catch (const std::system_error& error) {  // also of the file system
        Lose(error.what());
    }
}

bool BrowserProcess::RunPosted() {
    std::vector<std::function<void()>> taken;
    {
        const std::lock_guard lock(mutex);
        if (isEnding) return false;
        taken.swap(posted);
    }
    for (const auto& work : taken) engine::Guarded("the browser", work);
    return true;
}

void BrowserProcess::WaitForNews() const {
    std::array<pollfd, 3> files{{{.fd = news, .events = POLLIN}, {.fd = -1}, {.fd = -1}}};
    if (program) files[1] = {.fd = program->Answers(), .events = POLLIN};
    if (program && !unsent.empty()) files[2] = {.fd = program->Orders(), .events = POLLOUT};
    poll(files.data(), files.size(), -1);
    eventfd_t count = 0;
    eventfd_read(news, &count);
}

void BrowserProcess::Read() {
    std::array<char, 1 << 16> part;  // as much as a pipe holds
    const ssize_t length = read(program->Answers(), part.data(), part.size());
    if (length < 0 && (errno == EAGAIN || errno == EINTR)) return;
    if (length <= 0) return Lose("the browser has ended");

    std::size_t searched = received.size();
    received.append(part.data(), static_cast<std::size_t>(length));
    std::size_t start = 0;
    for (std::size_t end; (end = received.find('\0', searched)) != received.npos; searched = start = end + 1)
        engine::Guarded("the browser", [&] { Hear(std::string_view(received).substr(start, end - start)); });
    received.erase(0, start);
    if (received.size() > LongestMessage) Lose("the browser sends nonsense");
}

void BrowserProcess::Write() {
    while (!unsent.empty()) {
        const ssize_t length = write(program->Orders(), unsent.data(), unsent.size());
        if (length <= 0) return;  // the reading end tells whether it has ended
        unsent.erase(0, static_cast<std::size_t>(length));
    }
}

void BrowserProcess::Hear(std::string_view message) {
    const Json json = Json::Parse(message);
    const auto child = [&](std::string_view name) {
        const Json* found = json.Find(name);
        return found ? *found : Json();
    };
    if (const Json* method = json.Find("method")) {
        const Json session = child("sessionId");
        const Json values = child("params");
        Tell([&](Listener& listener) {
            listener.OnEvent(session.IsNull() ? "" : session.AsText(), method->AsText(), values);
        });
        return;
    }
    const auto answer = answers.extract(child("id").AsInteger());
    if (answer && answer.mapped()) answer.mapped()(child("result"));
}

void BrowserProcess::Lose(const std::string& reason) {
    program = nullptr;
    answers.clear();
    unsent.clear();
    received.clear();
    engine::Log::Error("There is no browser for pages of the web: " + reason);
    Tell([&](Listener& listener) { listener.OnLost(reason); });
}

void BrowserProcess::Tell(const std::function<void(Listener&)>& tell) {
    std::erase_if(listeners, [](const auto& listener) { return listener.expired(); });
    for (const auto& listener : std::vector(listeners))
        if (const auto alive = listener.lock()) engine::Guarded("a page", [&] { tell(*alive); });
}

void BrowserProcess::AddListener(std::weak_ptr<Listener> listener) {
    listeners.push_back(listener);
    if (const auto alive = listener.lock(); alive && !program) alive->OnLost("it could not be started");
}

void BrowserProcess::Send(const std::string& session, std::string_view method, Json parameters,
                          Answer answer) {
    if (!program) return;
    Json message;
    message["id"] = ++lastNumber;
    message["method"] = method;
    if (!parameters.IsNull()) message["params"] = std::move(parameters);
    if (!session.empty()) message["sessionId"] = session;
    answers[lastNumber] = std::move(answer);
    unsent += message.Write();
    unsent += '\0';
}

}
