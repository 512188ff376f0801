#include "quillory/base/developers/SDKDebug.h"

#include "engine/text/EnumNames.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

namespace {
std::string KeyOf(SDKDebug::ServiceName service_name) {
    return "SDKDebugging_" + std::string(engine::NameOf(service_name)) + "_enabled";
}
}

std::deque<SDKLog> SDKDebug::logQueue;
std::vector<SDKDebug::ServiceName> SDKDebug::activated_debug_services;

void SDKDebug::InitDebugService(ServiceName service_name) {
    activated_debug_services.push_back(service_name);
}

void SDKDebug::Log(ServiceName service_name, std::string message) {
    // Players never open the console.
    constexpr std::size_t MaximumWaitingLines = 1000;
    logQueue.push_front({service_name, std::move(message), engine::DateTime::Now()});
    if (logQueue.size() > MaximumWaitingLines) logQueue.pop_back();
}

bool SDKDebug::IsServiceInTestMode(ServiceName service_name) {
    // As a text, since anything but a 1 means off, even what is no number.
    return SavedData::GetString(KeyOf(service_name), "0") == "1";
}

void SDKDebug::SetServiceInTestMode(ServiceName service_name, bool enabled) {
    SavedData::SetInt(KeyOf(service_name), enabled ? 1 : 0);
}

}
