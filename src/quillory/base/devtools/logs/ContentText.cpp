#include "quillory/base/devtools/logs/ContentText.h"

#include "engine/files/Files.h"
#include "engine/settings/Platform.h"
#include "engine/ui/Label.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/devtools/logs/DebugLog.h"
#include "quillory/base/devtools/logs/LogList.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {

const engine::Registered<ContentText> registered{
    engine::Registered<ContentText>("ContentText")
        .Calls("ChangePauseState", &ContentText::ChangePauseState)
        .Calls("ClearWarningIndicator", &ContentText::ClearWarningIndicator)
        .Calls("CopyLogs", &ContentText::CopyLogs)
        .Calls("SaveLogs", &ContentText::SaveLogs)};

constexpr std::string_view TimeFormat = "yyyy-MM-dd HH:mm:ss.fff";

std::string FromBool(bool value) {
    return value ? "True" : "False";
}

bool IsServiceShown(const LogEntry& entry) {
    const auto service = static_cast<SDKDebug::ServiceName>(entry.filter);
    return std::ranges::count(SDKDebug::activated_debug_services, service) > 0 &&
           SDKDebug::IsServiceInTestMode(service);
}

}

void ContentText::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("list", list);
    field("stop_button_text", stop_button_text);
    field("log_colors", log_colors);
    field("isSDKLogs", isSDKLogs);
}

void ContentText::OnEnable() {
    ShowPauseState();
    if (!isSDKLogs) return;
    FillLogs();
    list->ShowOnly(IsServiceShown);
}

void ContentText::OnUpdate() {
    if (isSDKLogs) FillLogs();
}

void ContentText::AddLog(const DebugLog& log) {
    const std::string text = log.logString + "\n" + log.stackTrace + (log.stackTrace.empty() ? "" : "\n");
    const std::string rowText = text + log.sceneName + "\n" + log.time.Format(TimeFormat) + "\n";
    LogEntry* last = list->Find(lastEntry);
    if (last && text == lastText) {
        ++last->counter;
        last->SetText(rowText);
        return list->Refresh(*last);
    }
    lastEntry = AddLog(rowText, static_cast<int>(log.type)).number;
    lastText = text;
}

LogEntry& ContentText::AddLog(const std::string& text, int color, int filter) {
    const auto index = static_cast<std::size_t>(color);
    LogEntry& entry =
        list->Add(text, index < log_colors.size() ? log_colors[index] : engine::Color(), filter);
    entry.is_debug_log = filter >= 0;
    return entry;
}

void ContentText::Answer(const std::string& text) {
    list->Open(AddLog(text, static_cast<int>(engine::LogLevel::Info)));
}

/// The packages' lines wait with the newest first.
void ContentText::FillLogs() {
    while (!SDKDebug::logQueue.empty()) {
        const SDKLog log = std::move(SDKDebug::logQueue.back());
        SDKDebug::logQueue.pop_back();
        LogEntry& entry = AddLog(log.message + "\n" + log.date.Format(TimeFormat) + "\n", 0,
                                 static_cast<int>(log.service_name));
        list->SetHidden(entry, !IsServiceShown(entry));
    }
}

void ContentText::ShowPauseState() {
    if (stop_button_text) stop_button_text->SetText(logsActive ? "Pause Logs" : "Continue Logs");
}

void ContentText::ChangePauseState() {
    logsActive = !logsActive;
    ShowPauseState();
}

void ContentText::ClearWarningIndicator() {
    WarningsSeen();
}

void ContentText::PrintLog(const std::string& text) {
    Printed(DebugLog({.text = text}));
}

/// The state of the ads belongs to every report of a fault.
std::string ContentText::GetLogsText() {
    if (const auto& settings = AppConfig::settings) {
        PrintLog("AppConfig.settings.ads_enabled: " + FromBool(settings->ads_enabled));
        PrintLog("AppConfig.settings.rewarded_ads_enabled: " + FromBool(settings->rewarded_ads_enabled));
        PrintLog("AppConfig.settings.interstitial_ads_enabled: " +
                 FromBool(settings->interstitial_ads_enabled));
    }
    PrintLog("AdServices.state: " + std::to_string(AdServices::state));
    return LogList::AllTexts(false);
}

void ContentText::CopyLogs(bool debug_logs) {
    engine::Platform::CopyToClipboard(debug_logs ? LogList::AllTexts(true) : GetLogsText());
    QuilLogger::Log("Logs were coppied");
}

void ContentText::SaveLogs(bool debug_logs) {
    const std::string text = debug_logs ? LogList::AllTexts(true) : GetLogsText();
    const std::string name = "_" + SystemUtils::GetBundleID() + "_" +
                             engine::DateTime::Now().Format("HH:mm") + (debug_logs ? "_sdk_logs" : "_logs") +
                             ".txt";
    const std::string path = (engine::DataFolder::Persistent() / name).string();
    FileWrapper::WriteFileAsync(path, text,
                                {engine::Forever, [path](FileTaskCode code) {
                                     if (code == FileTaskCode::Success) {
                                         QuilLogger::Log("Logs were saved in: " + path);
                                     } else {
                                         QuilLogger::LogError("Logs could not be saved in: " + path);
                                     }
                                 }});
}

}
