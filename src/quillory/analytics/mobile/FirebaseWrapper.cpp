#include "quillory/analytics/mobile/FirebaseWrapper.h"

#include "quillory/analytics/AdMilestones.h"
#include "quillory/base/ads/ImpressionData.h"
#include "quillory/base/analytics/MobileAnalytics.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/config/GoogleAnalytics.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

namespace {

const engine::Registered<FirebaseWrapper> registered{"FirebaseWrapper"};

/// Set when the start is complete. Events leave in the order in which they began to wait.
engine::OneShot<void> started;

}

void FirebaseWrapper::OnStart() {
    Object().SetParent(nullptr);
    Object().SetPersistent();
    QuilLogger::Log("Mobile analytics: starting");
    MobileAnalytics::CheckAndFixDependencies(&OnDependenciesChecked);
}

void FirebaseWrapper::OnDependenciesChecked(const std::string& dependency_status) {
    if (dependency_status != MobileAnalytics::AVAILABLE)
        return QuilLogger::LogError("Mobile analytics cannot start: " + dependency_status);
    WaitForConfiguration();
}

Task<> FirebaseWrapper::WaitForConfiguration() {
    constexpr double TASK_DELAY_TIME = 1;
    while (!firebase_initialized) {
        co_await Delay(TASK_DELAY_TIME);
        if (firebase_initialized || AppConfig::state != AppConfig::STATE_LOADED) continue;
        analytics_enabled = GoogleAnalytics::CanSendEvent();
        MobileAnalytics::SetCollectionEnabled(analytics_enabled);
        QuilLogger::Log("Mobile analytics: started");
        firebase_initialized = true;
        started.Set();
    }
}

Task<> FirebaseWrapper::LogEvent(std::string name, engine::Json::Members parameters) {
    co_await started;
    if (analytics_enabled) MobileAnalytics::LogEvent(name, std::move(parameters));
}

void FirebaseWrapper::TrackAdImpressionEvent(const std::string& ad_network, const std::string& ad_type,
                                             const std::string& count,
                                             const ImpressionData* impression_data) {
    engine::Json::Members parameters{
        {"ad_network", ad_network}, {"ad_type", ad_type}, {"finished_count", count}};
    if (impression_data)
        parameters.insert(parameters.end(), {{"ad_platform", impression_data->ad_platform},
                                             {"ad_source", impression_data->ad_source},
                                             {"ad_unit_name", impression_data->ad_unit_name},
                                             {"ad_format", impression_data->ad_format},
                                             {"currency", "USD"},
                                             {"revenue", impression_data->value}});
    LogEvent("ad_finished", std::move(parameters));
    if (AdMilestones::IsReached(count, AdMilestones::Lifetime)) LogEvent("ad_finished_" + count);
}

void FirebaseWrapper::TrackAdImpressionDay(const std::string& day) {
    LogEvent("ad_impression_day", {{"day", day}});
}

void FirebaseWrapper::TrackAdFirst24hImpressions(int days_since_install,
                                                 const std::string& ad_impression_count) {
    if (days_since_install <= 0 && AdMilestones::IsReached(ad_impression_count, AdMilestones::FirstDay))
        LogEvent("ad_finished_24h_" + ad_impression_count);
}

}
