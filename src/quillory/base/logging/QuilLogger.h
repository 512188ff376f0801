#pragma once
#include <exception>
#include <initializer_list>
#include <string_view>

#include "engine/log/Log.h"

namespace Quillory {

/// The packages' log, a part of the engine's. From any thread.
class QuilLogger {
public:
    static void Log(std::string_view message, std::string_view tag = {});
    static void LogWarning(std::string_view message, std::string_view tag = {});
    static void LogError(std::string_view message, std::string_view tag = {});
    static void LogException(const std::exception& exception);
    /// "{0}" stands for the first argument.
    static void LogFormat(engine::LogLevel level, std::string_view format,
                          std::initializer_list<std::string_view> arguments);
};

}
