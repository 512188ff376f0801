#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"

#include "engine/files/Crypto.h"
#include "engine/native/Native.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/config/PrivacySettings.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"
#include "quillory/base/saved_data/Saved.h"

using engine::Native;

namespace Quillory {

namespace {

constexpr double LongestStart = 5;

/// Whoever comes first, the SDK's answer or the end of the wait, releases the configuration.
void Release() {
    if (AppConfig::state == AppConfig::STATE_LOADING) AppConfig::state = AppConfig::STATE_LOADED;
}

Task<> TimeOut() {
    co_await Delay(LongestStart);
    Release();
}

/// How the SDK tells from a thread of its own how its start went.
struct ISAdsQualitySdkCallback {
    static void adQualitySdkInitSuccess() { SetAppConfigLoaded(); }
    static void adQualitySdkInitFailed(const std::string& adQualityInitError,
                                       const std::string& errorMessage) {
        QuilLogger::LogFormat(engine::LogLevel::Error, "Ad Quality Sdk Init Failed: {0}, error: {1}",
                              {adQualityInitError, errorMessage});
        SetAppConfigLoaded();
    }
    static void SetAppConfigLoaded() { MainThreadExecutor::Execute(&Release); }

    static std::shared_ptr<engine::NativeObject> ForNative() {
        return std::make_shared<engine::NativeProxy>("com.adquality.sdk.InitCallback",
                                                     "adQualitySdkInitSuccess", &adQualitySdkInitSuccess,
                                                     "adQualitySdkInitFailed", &adQualitySdkInitFailed);
    }
};

/// Not from the game's own generator: a played script must not depend on when a server answers.
std::string RandomString(int length) {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::string text;
    for (const unsigned char byte : engine::RandomBytes(length)) text += letters[byte % letters.size()];
    return text;
}

std::string UserId() {
    static Saved<std::string> id{std::string(ISAdsQualitySdkWrapper::ADS_QUALITY_UID)};
    if (!id.IsSaved()) id = RandomString(10);
    return id;
}

void Start(const std::string& app_key) {
    const auto configuration = Native::New("com.adquality.sdk.Configuration");
    configuration->Set("userId", UserId());
    configuration->Set("initCallback", ISAdsQualitySdkCallback::ForNative());
    configuration->Set("testMode", false);
    configuration->Set("coppa", !PrivacySettings::age_over_kids_protection_limit);

    const auto sdk = Native::Class("com.adquality.sdk.AdQuality");
    sdk->Call("setUserConsent", false);
    sdk->Call("initialize", app_key, configuration);
}

}

void ISAdsQualitySdkWrapper::Init() {
    AppConfig::OnConfigInitialized.Add(&OnAppConfigInitialized);
}

void ISAdsQualitySdkWrapper::OnAppConfigInitialized() {
    if (initialized) return;
    const std::string& app_key = AppConfig::settings->soomla_app_key;
    if (app_key.empty()) {
        QuilLogger::Log("The ad-quality app key is empty: " + app_key);
        AppConfig::state = AppConfig::STATE_LOADED;
        return;
    }
    initialized = true;
    TimeOut();  // first, so that even an SDK that is missing delays the configuration no longer
    Start(app_key);
}

}
