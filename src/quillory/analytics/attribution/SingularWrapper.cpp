#include "quillory/analytics/attribution/SingularWrapper.h"

#include <algorithm>

#include "engine/maths/Maths.h"
#include "engine/settings/Platform.h"
#include "engine/time/Time.h"
#include "quillory/analytics/AdMilestones.h"
#include "quillory/analytics/attribution/AttributionSdk.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

namespace {

const engine::Registered<SingularWrapper> registered{"SingularWrapper"};

void AppConfig_OnConfigInitialized() {
    AppConfig::OnConfigInitialized.Remove(&AppConfig_OnConfigInitialized);
    SingularWrapper::Init(AppConfig::settings->singular_api_key, AppConfig::settings->singular_api_secret);
}

}

void SingularWrapper::AddInitEvent() {
    AppConfig::OnConfigInitialized.Add(&AppConfig_OnConfigInitialized);
}

void SingularWrapper::Init(const std::string& key, const std::string& secret) {
    if (initialized) return;
    const Ref<AttributionSdk> sdk = AttributionSdk::instance;
    if (!sdk) return QuilLogger::LogError("Attribution cannot start: its SDK is missing in the scene");
    if (key.empty() || secret.empty()) return sdk->StopAllTracking();

    sdk->SetSessionTimeout(SESSION_TIMEOUT);
    if (sdk->IsAllTrackingStopped()) sdk->ResumeAllTracking();
    sdk->SetKeys(key, secret);
    sdk->SetGlobalProperty("ram",
                           std::to_string(GetRam(static_cast<int>(engine::Platform::TotalMemory() >> 20))));
    sdk->LimitDataSharing(true);
    sdk->TrackAsUnder13();
    sdk->Initialize();
    initialized = true;
    QuilLogger::Log("Attribution: started");
    sdk->TrackEvent("app_open");
}

int SingularWrapper::GetRam(int megabytes) {
    return std::max(1, engine::RoundToEven(static_cast<float>(megabytes) / 1024));
}

void SingularWrapper::OnStart() {
    Listen(AttributionSdk::OnConversionValueUpdated, [](int value) {
        QuilLogger::Log("Attribution: the conversion value is now " + std::to_string(value));
    });
}

void SingularWrapper::OnUpdate() {
    if (!initialized || first_open_tracked || !SavedData::first_run) return;
    if (first_open_timeout >= 0) {
        first_open_timeout -= engine::Time::Delta();
        return;
    }
    first_open_tracked = true;
    AttributionSdk::instance->TrackEvent("first_open");
}

void SingularWrapper::TrackAdImpressionEvent(const std::string& ad_network, const std::string& ad_type,
                                             const std::string& count) {
    if (!initialized) return;
    AttributionSdk::instance->TrackEvent(
        "ad_finished", {{"ad_network", ad_network}, {"ad_type", ad_type}, {"finished_count", count}});
    if (AdMilestones::IsReached(count, AdMilestones::Lifetime))
        AttributionSdk::instance->TrackEvent("ad_finished_" + count);
}

void SingularWrapper::TrackAdFirst24hImpressions(int days_since_install,
                                                 const std::string& ad_impression_count) {
    if (days_since_install <= 0 && initialized &&
        AdMilestones::IsReached(ad_impression_count, AdMilestones::FirstDay))
        AttributionSdk::instance->TrackEvent("ad_finished_24h_" + ad_impression_count);
}

}
