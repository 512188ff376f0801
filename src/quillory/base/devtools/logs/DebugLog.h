#pragma once
#include <string>

#include "engine/log/Log.h"
#include "engine/text/DateTime.h"

namespace Quillory {

/// A message of the engine's log, as the console keeps it.
struct DebugLog {
    explicit DebugLog(const engine::LogMessage& message);

    std::string logString;
    std::string stackTrace;
    engine::LogLevel type;
    std::string sceneName;
    engine::DateTime time = engine::DateTime::Now();
};

}
