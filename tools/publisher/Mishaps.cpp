#include "Mishaps.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <stdexcept>
#include <thread>
#include <utility>

namespace publisher {

namespace {

constexpr std::array<const char*, 6> Names{"well", "late", "wrong", "half", "never", "lost"};

}

Mishap::Kind Mishap::KindNamed(const std::string& name) {
    const auto found = std::find(Names.begin(), Names.end(), name);
    if (found == Names.end()) throw std::runtime_error("\"" + name + "\" is none of the mishaps");
    return static_cast<Kind>(found - Names.begin());
}

std::string Mishap::NameOf(Kind kind) {
    return Names[static_cast<std::size_t>(kind)];
}

void Mishaps::Plan(Mishap mishap) {
    const std::lock_guard lock(mutex);
    std::erase_if(planned, [&](const Mishap& other) {
        return other.path == mishap.path && other.about == mishap.about;
    });
    if (mishap.kind != Mishap::Kind::Well) planned.push_back(std::move(mishap));
}

std::vector<Mishap> Mishaps::Planned() const {
    const std::lock_guard lock(mutex);
    return planned;
}

Mishap Mishaps::Take(const httplib::Request& request) {
    const std::lock_guard lock(mutex);
    for (Mishap& mishap : planned)
        if (request.path.starts_with(mishap.path) && request.body.find(mishap.about) != std::string::npos &&
            mishap.times > 0) {
            --mishap.times;
            return mishap;
        }
    return {};
}

void Mishaps::Delay(const Mishap& mishap) {
    if (mishap.kind == Mishap::Kind::Never) KeepSilent();
    if (mishap.kind == Mishap::Kind::Late)
        std::this_thread::sleep_for(std::chrono::duration<double>(mishap.seconds));
}

/// Longer than any game waits.
void Mishaps::KeepSilent() {
    std::this_thread::sleep_for(std::chrono::hours(1));
}

void Mishaps::Spoil(httplib::Response& response, const Mishap& mishap) {
    if (mishap.kind == Mishap::Kind::Wrong) {
        response.status = mishap.status;
        response.set_content(mishap.body, "text/html");
    } else if (mishap.kind == Mishap::Kind::Half) {
        const std::string type = response.get_header_value("Content-Type");
        const std::string whole = response.body.empty() ? "{}" : std::exchange(response.body, {});
        response.headers.erase("Content-Type");
        response.set_content_provider(whole.size(), type.empty() ? "text/plain" : type.c_str(),
                                      [whole](std::size_t, std::size_t, httplib::DataSink& sink) {
                                          sink.write(whole.data(), whole.size() / 2);
                                          return false;
                                      });
    }
}

}
