#include "quillory/base/saved_data/ErrorReports.h"

#include <atomic>

#include "engine/net/Http.h"
#include "engine/settings/Settings.h"
#include "engine/text/Uri.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {
std::atomic<int> error_counter = 0;
}

void ErrorReports::Send(const std::string& message) {
    QuilLogger::Log(message);
    if (error_counter.fetch_add(1) >= ERROR_LIMIT) return;
    engine::Http::Get(
        engine::Settings::Text("error_report_url") +
        "/v3/insert/temp_event?title=test&bundle_id=" + SystemUtils::GetBundleID() +
        "&param1=saved_data_error_v2&param2=error_message&event_data=" + engine::EscapeUriData(message));
}

void ErrorReports::Reset() {
    error_counter = 0;
}

}
