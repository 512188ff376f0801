#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Event.h"

namespace engine {

enum class LogLevel { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 };

struct LogMessage {
    std::string text;
    /// Where it was logged; equal call sites give equal texts.
    std::string stackTrace;
    LogLevel level = LogLevel::Info;
    std::string tag;
};

/// The engine's log. It can be written to from any thread; it goes to standard error.
class Log {
public:
    static void Info(std::string_view text, std::string_view tag = {});
    static void Warning(std::string_view text, std::string_view tag = {});
    static void Error(std::string_view text, std::string_view tag = {});
    static void Exception(std::string_view where, std::string_view what);
    static void Write(LogMessage message);

    /// Hears what is logged on the main thread. A handler that logs is not called for its own message.
    static Event<const LogMessage&> OnMessage;

    /// From now on every line is kept, from any thread, until somebody takes it.
    static void KeepLines();
    static std::vector<std::string> TakeLines();
};

/// Runs one callback. An exception that leaves it is logged with the place and ends only that callback.
template <class F>
void Guarded(std::string_view place, F&& callback) {
    try {
        callback();
    } catch (const std::exception& error) {
        Log::Exception(place, error.what());
    }
}

}
