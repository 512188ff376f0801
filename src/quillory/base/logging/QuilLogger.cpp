#include "quillory/base/logging/QuilLogger.h"

#include <string>
#include <vector>

using engine::LogLevel;

namespace Quillory {

void QuilLogger::Log(std::string_view message, std::string_view tag) {
    engine::Log::Info(message, tag);
}

void QuilLogger::LogWarning(std::string_view message, std::string_view tag) {
    engine::Log::Warning(message, tag);
}

void QuilLogger::LogError(std::string_view message, std::string_view tag) {
    engine::Log::Error(message, tag);
}

void QuilLogger::LogException(const std::exception& exception) {
    engine::Log::Write({.text = exception.what(), .level = LogLevel::Exception});
}

void QuilLogger::LogFormat(LogLevel level, std::string_view format,
                           std::initializer_list<std::string_view> arguments) {
    std::string text;
    while (!format.empty()) {
        const bool isPlace = format.size() > 2 && format[0] == '{' && format[2] == '}' && format[1] >= '0' &&
                             static_cast<std::size_t>(format[1] - '0') < arguments.size();
        text += isPlace ? arguments.begin()[format[1] - '0'] : format.substr(0, 1);
        format.remove_prefix(isPlace ? 3 : 1);
    }
    engine::Log::Write({.text = std::move(text), .level = level});
}

}
