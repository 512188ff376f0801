#include "quillory/analytics/service/Logger.h"

#include <cmath>
#include <cstdio>
#include <set>

#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory::QuilPulsePackage {

void Logger::Log(const std::string& message, const engine::Color& color) {
    const auto part = [](float value) { return static_cast<unsigned>(std::lround(value * 255)); };
    char code[9];
    std::snprintf(code, sizeof code, "%02X%02X%02X%02X", part(color.r), part(color.g), part(color.b),
                  part(color.a));
    SDKDebug::Log(SDKDebug::ServiceName::QuilPulse,
                  "<color=#" + std::string(code) + ">" + message + "</color>");
}

void Logger::HeldBack(const std::string& reason) {
    static std::set<std::string> said;
    if (said.insert(reason).second) QuilLogger::Log("Analytics events are held back: " + reason);
}

}
