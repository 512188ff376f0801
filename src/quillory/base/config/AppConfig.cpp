#include "quillory/base/config/AppConfig.h"

#include "engine/authored/Record.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/settings/Platform.h"
#include "engine/settings/Settings.h"
#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/PrivacySettings.h"
#include "quillory/base/device/PlatformUtils.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/versions/GeneratorConstants.h"

using engine::DataFolder;

namespace Quillory {

namespace {

constexpr const char* CONFIG_FILE_NAME_ANDROID = "app_config.android";
constexpr const char* CONFIG_FILE_NAME_JSON = "app_config.json";
constexpr const char* CONFIG_FILE_NAME_XML = "app_config.xml";
constexpr float CONFIG_LOAD_TIMEOUT = 30;
constexpr float RETRY_TIMEOUT = 30;

/// By the beginning of the bundle identifier.
constexpr std::pair<std::string_view, int> ACCOUNTS[] = {
    {"com.quillory.app", AppConfig::ACCOUNT_QUILLORY},
    {"com.bramblekin", AppConfig::ACCOUNT_BRAMBLEKIN},
    {"com.corvallo", AppConfig::ACCOUNT_CORVALLO},
    {"games.marrowind", AppConfig::ACCOUNT_MARROWIND},
};

int AccountOf(std::string_view bundle_id) {
    for (const auto& [beginning, account] : ACCOUNTS)
        if (bundle_id.starts_with(beginning)) return account;
    return AppConfig::ACCOUNT_QUILLORY;
}

std::vector<std::string> MirrorUrls() {
    std::vector<std::string> urls = engine::Settings::Texts("config_urls");
    for (std::string& url : urls) {
        url += SystemUtils::GetBundleID() + "." + AppConfig::platform_name +
               ".json?lang=" + SystemUtils::GetSystemLanguageISOCode();
        if (AppConfig::production_app_id != "0") url += "&production_app_id=" + AppConfig::production_app_id;
    }
    return urls;
}

/// Comes with the next frame and gives its length, so that a phone that slept does not count the night.
engine::OneShot<float> nextFrame;

/// Whatever was answered, nothing if that took too long.
Task<std::string> Download(std::string url) {
    QuilLogger::Log("Loading config: " + url);
    engine::HttpRequest request = engine::Http::Get(url);
    for (float load_time = 0; load_time < CONFIG_LOAD_TIMEOUT;) {
        load_time += co_await nextFrame;
        if (request.IsDone()) co_return std::string(request.Text());
        if (!engine::Platform::IsOnline()) break;
    }
    request.Dispose();
    co_return std::string();
}

std::string ReadCached() {
    std::string text;
    engine::Guarded("the cached configuration", [&] {
        text = engine::Files::ReadText(DataFolder::Persistent() / CONFIG_FILE_NAME_JSON).value_or("");
    });
    return text;
}

void WriteToCache(const std::string& text) {
    const std::string xml = "<?xml version=\"1.0\" encoding=\"utf-8\"?><data><settings><production_app_id>" +
                            AppConfig::production_app_id + "</production_app_id></settings></data>";
    FileWrapper::WriteFileAsync(DataFolder::Persistent() / CONFIG_FILE_NAME_JSON, text);
    FileWrapper::WriteFileAsync(DataFolder::Persistent() / CONFIG_FILE_NAME_XML, xml);
}

void LogConfigInitData(const std::string& source, double load_config_start_time) {
    const double seconds = engine::Time::RealNow() - load_config_start_time;
    QuilLogger::Log("Config loaded from: " + source);
    QuilPulseListener::TrackConfigLoaded(source, engine::WholeNumber(seconds * 1000));
}

}

void AppConfig::Apply(AppConfigData data) {
    own.info = std::move(data.info);
    own.settings = std::move(data.settings);
    own.ads = std::move(data.ads);
    own.ad_networks = std::move(data.ad_networks);
    own.production_app_id = info->production_app_id;

    ABTesting::AssignTest();
    PrivacySettings::Init();
    engine::Guarded("AppConfig::OnConfigInitialized", [] { OnConfigInitialized(); });

    const auto text = [](bool value) { return value ? "True" : "False"; };
    QuilLogger::Log("Config loaded: " + info->bundle_id);
    QuilLogger::Log(std::string("App config rewarded_ads_enabled: ") + text(settings->rewarded_ads_enabled));
    QuilLogger::Log(std::string("App config interstitial_ads_enabled: ") +
                    text(settings->interstitial_ads_enabled));
}

/// False when the text is no configuration, such as the page of a hotel's network or a server's apology.
bool AppConfig::InitData(const std::string& text) {
    if (!text.starts_with('{')) return false;
    AppConfigData data;
    try {
        data = engine::ReadRecord<AppConfigData>(text);
    } catch (const engine::JsonError& error) {
        QuilLogger::Log(std::string("AppConfig: Failed to initialize AppConfig with error: ") + error.what());
        return false;
    }
    if (!data.info) return false;
    Apply(std::move(data));
    return true;
}

/// Applies the first sound configuration and gives its source, nothing if there is none.
Task<std::string> AppConfig::LoadFromFirstSource(std::vector<std::string> config_urls) {
    for (const std::string& url : config_urls) {
        const std::string text = co_await Download(url);
        if (InitData(text)) {
            WriteToCache(text);
            co_return url;
        }
        QuilLogger::Log("Config failed to load");
    }
    if (InitData(ReadCached())) co_return std::string("cached");
    if (InitData(engine::ReadPackagedText(CONFIG_FILE_NAME_ANDROID).value_or(""))) {
        own.info->country = "XX";  // nobody has seen where the device is
        co_return std::string("embedded");
    }
    co_return std::string();
}

Task<> AppConfig::LoadConfig(std::vector<std::string> config_urls) {
    const double load_config_start_time = engine::Time::RealNow();
    if (config_urls.empty()) co_await nextFrame;  // nothing is applied before all services have started
    while (true) {
        state = STATE_LOADING;
        const std::string source = co_await LoadFromFirstSource(config_urls);
        if (!source.empty()) co_return LogConfigInitData(source, load_config_start_time);

        state = STATE_FAILED;
        for (float retry_timeout = RETRY_TIMEOUT; retry_timeout > 0;) retry_timeout -= co_await nextFrame;
    }
}

void AppConfig::Init() {
    own.platform_name = PlatformUtils::GetCurrentPlatformName();
    own.production_app_id = GeneratorConstants::PRODUCTION_APP_ID();
    own.app_id = GeneratorConstants::APP_ID();

    const std::string bundle_id = SystemUtils::GetBundleID();
    own.account = AccountOf(bundle_id);
    if (const auto dot = bundle_id.rfind('.'); dot != bundle_id.npos) {
        own.bundle_id_postfix = bundle_id.substr(dot);
        QuilLogger::Log("Bundle ID postfix: " + bundle_id_postfix);
    }
    LoadConfig(MirrorUrls());
}

void AppConfig::EnableAds(bool rewarded, bool interstitial) {
    AppConfigSettings& applied = own.settings.value();
    applied.rewarded_ads_enabled = rewarded;
    applied.interstitial_ads_enabled = interstitial;
}

void AppConfig::Update() {
    if (info) return;
    std::exchange(nextFrame, {}).Set(TimeUtils::capped_unscaled_delta_time());
}

}
