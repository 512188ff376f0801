#include "quillory/club/config/SubscriptionDataConfig.h"

#include "engine/authored/Record.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/settings/Platform.h"
#include "engine/settings/Settings.h"
#include "engine/text/Uri.h"
#include "engine/time/Time.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/club/config/ConfigDocument.h"
#include "quillory/club/config/LocalOverrides.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription {

namespace {

const engine::Registered<SubscriptionDataConfig> registered{"SubscriptionDataConfig"};

std::string ConfigUrl() {
    const bool isTest = SDKDebug::IsServiceInTestMode(SDKDebug::ServiceName::Subscription);
    const auto escaped = [](const std::string& text) { return engine::EscapeUriData(text); };
    return engine::Settings::Text(isTest ? "club_test_config_url" : "club_config_url") +
           "?bundle_id=" + escaped(SystemUtils::GetBundleID()) +
           "&app_version=" + escaped(engine::Platform::Version()) +
           "&platform=" + escaped(AppConfig::platform_name) +
           "&device_language=" + escaped(SystemUtils::GetSystemLanguageISOCode()) +
           "&abid=" + std::to_string(ABTesting::test_id) + "&abv=" + std::to_string(ABTesting::variant_id);
}

void LogVersion(const char* source, const ConfigDocument* document) {
    QuilLogger::Log(source + std::string(" config version: ") + (document ? document->data.version : "None"));
}

std::optional<SubscriptionEventsConfig> ReadEventsConfig(const std::string& text,
                                                         std::optional<SubscriptionEventsConfig> previous) {
    if (text.empty()) return {};
    try {
        return engine::ReadRecord<SubscriptionEventsConfig>(text);
    } catch (const engine::JsonError& error) {
        QuilLogger::LogError(std::string("Error while getting events config: ") + error.what());
        return previous;
    }
}

}

Ref<SubscriptionDataConfig> SubscriptionDataConfig::instance;

void SubscriptionDataConfig::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("subscriptionTab", subscriptionTab);
}

void SubscriptionDataConfig::OnWake() {
    if (instance) return Object().Destroy();
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
    if (subscriptionTab) DebugConsole::AddTab("Subscription", subscriptionTab);
    // Whichever of the two configurations comes last, the club's word on ads counts.
    Listen(AppConfig::OnConfigInitialized, [] {
        if (isLoaded && subscriptionEnabledOnPlatform()) OverrideAppConfigSettings();
    });
    TryLoadingConfig();
    SDKDebug::InitDebugService(SDKDebug::ServiceName::Subscription);
}

void SubscriptionDataConfig::TryLoadingConfig() {
    if (instance && !isCurrentlyLoading && !isLoadedFromServer) LoadConfigFromServer();
}

void SubscriptionDataConfig::ReloadConfig() {
    if (instance && isLoadedFromServer) InitData({});
}

Task<> SubscriptionDataConfig::LoadConfigFromServer() {
    isCurrentlyLoading = true;
    if (ABTesting::state == ABTesting::STATE_INITIALIZING) {
        QuilLogger::Log("Waiting for ab test change...");
        co_await ABTesting::OnStateChanged;
    }
    const std::string url = ConfigUrl();
    const engine::HttpRequest answer = co_await engine::Http::Get(url, {.timeout = 30});
    if (answer.HasSucceeded())
        QuilPulseListener::TrackVezarureConfigLoaded(url, static_cast<int>(engine::Time::RealNow() * 1000));
    QuilLogger::LogFormat(engine::LogLevel::Info, "Subscription config download success: {0} urlLink: {1} ",
                          {answer.HasSucceeded() ? "True" : "False", url});

    isCurrentlyLoading = false;
    InitData(answer.HasSucceeded() ? std::string(answer.Text()) : std::string());
    if (!isLoadedFromServer) co_return;
    if (QuilTools::instance) QuilTools::instance->TrackSubscriptionInstall(settings->install_tracker_link);
    onServed();
}

void SubscriptionDataConfig::InitData(const std::string& text) {
    const ConfigDocument embedded = ConfigDocument::Embedded();
    const auto cached = ConfigDocument::Cached();
    const auto downloaded = ConfigDocument::Read(text, SubscriptionDataType::Downloaded);
    LogVersion("Embedded", &embedded);
    LogVersion("Cached", cached ? &*cached : nullptr);
    LogVersion("Downloaded", downloaded ? &*downloaded : nullptr);
    if (downloaded) {
        isLoadedFromServer = true;
        if (!cached || cached->version <= downloaded->version)
            FileWrapper::WriteFileAsync(engine::DataFolder::Persistent() / ConfigDocument::CONFIG_FILE_NAME,
                                        text);
    }

    const ConfigDocument* chosen = &embedded;
    for (const auto* other : {&cached, &downloaded})
        if (*other && **other > *chosen) chosen = &**other;
    Apply(*chosen);
    if (downloaded) onDownload(chosen->data);
    onLoad();
}

void SubscriptionDataConfig::Apply(const ConfigDocument& document) {
    country = document.data.country;
    appInfo = document.data.app_info;
    settings = document.data.settings;
    isLoaded = true;
    LocalOverrides::Apply(*appInfo, *settings);
    eventsConfig = ReadEventsConfig(settings->firebase_tracking_config, eventsConfig);
    if (!document.translations.IsNull())
        SubscriptionLocalizationManager::SetUIBindings(document.translations);

    AuthenticationConfig& authentication = AuthenticationConfig::Present();
    authentication = document.data.firebase_endpoints;
    authentication.google_api_web_client_id = appInfo->google_api_web_client_id;
    authentication.google_api_project_id = appInfo->google_api_project_id;
    QuilLogger::Log("Subscription IDs set: " + appInfo->bundle);

    SetEnabledOnPlatform(false);
    if (appInfo->active) SetEnabledOnPlatform(appInfo->android);
    if (subscriptionEnabledOnPlatform()) OverrideAppConfigSettings();
}

void SubscriptionDataConfig::OverrideAppConfigSettings() {
    if (appInfo->bundle != SystemUtils::GetBundleID()) return;
    rewardedAdsEnabled = appInfo->rew;
    if (AppConfig::settings) {
        AppConfig::EnableAds(appInfo->rew, appInfo->interstitial);
        showPromoPanel = appInfo->promo_panel;
    }
    if (!appInfo->interstitial && !appInfo->rew && !appInfo->promo_panel)
        AdServices::state = AdServices::STATE_DISABLED;
}

bool SubscriptionDataConfig::subscriptionEnabledOnPlatform() {
    if (!enabledOnPlatform) ReadLocalSwitches();
    return enabledOnPlatform.value_or(false);
}

bool SubscriptionDataConfig::RewardedAdsEnabled() {
    if (!rewardedAdsEnabled && appInfo) rewardedAdsEnabled = appInfo->rew;
    if (!rewardedAdsEnabled) ReadLocalSwitches();
    return rewardedAdsEnabled.value_or(false);
}

void SubscriptionDataConfig::SetEnabledOnPlatform(bool isEnabled) {
    if (enabledOnPlatform == isEnabled) return;
    enabledOnPlatform = isEnabled;
    SubscriptionEnabledChanged(isEnabled);
}

void SubscriptionDataConfig::ReadLocalSwitches() {
    engine::Guarded("the club's configuration", [] {
        auto cached = ConfigDocument::Cached();
        const AppInfo info = (cached ? *std::move(cached) : ConfigDocument::Embedded()).data.app_info;
        rewardedAdsEnabled = info.rew;
        if (info.active) SetEnabledOnPlatform(info.android);
    });
}

}
