#include "engine/log/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

#include "engine/events/MainThread.h"

namespace engine {

Event<const LogMessage&> Log::OnMessage;

namespace {

const char* LevelName(LogLevel level) {
    switch (level) {
        case LogLevel::Error:
            return "error: ";
        case LogLevel::Assert:
            return "assert: ";
        case LogLevel::Warning:
            return "warning: ";
        case LogLevel::Info:
            return "";
        case LogLevel::Exception:
            return "exception: ";
    }
    return "";
}

bool isReporting = false;

std::mutex mutex;
std::vector<std::string>* keptLines = nullptr;  // others may log while static objects go

}

void Log::Info(std::string_view text, std::string_view tag) {
    Write({std::string(text), {}, LogLevel::Info, std::string(tag)});
}

void Log::Warning(std::string_view text, std::string_view tag) {
    Write({std::string(text), {}, LogLevel::Warning, std::string(tag)});
}

void Log::Error(std::string_view text, std::string_view tag) {
    Write({std::string(text), {}, LogLevel::Error, std::string(tag)});
}

void Log::Exception(std::string_view where, std::string_view what) {
    Write({std::string(what), std::string(where), LogLevel::Exception, {}});
}

void Log::Write(LogMessage message) {
    {
        const std::lock_guard lock(mutex);
        std::string line = LevelName(message.level);
        if (!message.tag.empty()) line += "[" + message.tag + "] ";
        line += message.text;
        if (!message.stackTrace.empty()) line += " (in " + message.stackTrace + ")";
        std::fprintf(stderr, "%s\n", line.c_str());
        if (keptLines) keptLines->push_back(std::move(line));
    }
    if (!IsMainThread() || isReporting) return;
    isReporting = true;
    try {
        OnMessage(message);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "exception: %s (in a handler of the log)\n", error.what());
    }
    isReporting = false;
}

void Log::KeepLines() {
    const std::lock_guard lock(mutex);
    if (!keptLines) keptLines = new std::vector<std::string>;
}

std::vector<std::string> Log::TakeLines() {
    const std::lock_guard lock(mutex);
    return keptLines ? std::exchange(*keptLines, {}) : std::vector<std::string>();
}

}
