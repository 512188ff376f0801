#include "quillory/club/accounts/server/ClubDevice.h"

#include "engine/objects/routines/Answer.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/device/PlatformUtils.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/server/Request.h"

namespace Quillory {

namespace {

/// Amazon's devices tell another id each time; there the first one is kept.
constexpr const char* AMAZON_DEVICE_ID_KEY = "subscription_amazon_device_id";

Task<std::string> StoredId() {
    engine::Answer<const std::string&> answer;
    QuilTools::instance->GetValueAsync(AMAZON_DEVICE_ID_KEY, answer, "");
    co_return (co_await answer).value_or("");
}

Task<std::string> ReceivedId() {
    engine::Answer<const std::string&> answer;
    QuilTools::onReceivedDeviceAppSetId.Add(answer);
    QuilTools::instance->RequestDeviceId();
    co_return (co_await answer).value_or("");
}

}

ClubDevice::Providers ClubDevice::Provider() {
    const std::string platform = PlatformUtils::GetCurrentPlatformName();
    if (platform == "android") return Providers::LOCAL_GOOGLE_PLAY;
    if (platform == "ios") return Providers::LOCAL_APPLE;
    if (platform == "amazon") return Providers::LOCAL_AMAZON;
    return Providers::NONE;
}

ClubDevice::Providers ClubDevice::CurrentProvider() {
    return Subscription::AuthenticationData::pseudo_id.Value().empty() ? Providers::NONE : Provider();
}

std::string ClubDevice::Country() {
    const bool isKnown = AppConfig::info && !AppConfig::info->country.empty();
    return isKnown ? AppConfig::info->country : "XX";
}

Task<> ClubDevice::Identify() {
    while (!QuilTools::instance) co_await NextFrame;
    const bool isKept = Provider() == Providers::LOCAL_AMAZON;
    std::string found;
    if (isKept) found = co_await StoredId();
    if (found.empty()) {
        found = co_await ReceivedId();
        if (isKept && QuilTools::instance) QuilTools::instance->SetValueAsync(AMAZON_DEVICE_ID_KEY, found);
    }
    QuilLogger::Log("Device ID: " + found);
    id = found;
}

Task<bool> ClubDevice::IsKnown() {
    const double end = engine::Time::RealNow() + Request::longestWait;
    while (id.empty() || !AppConfig::info) {
        if (engine::Time::RealNow() >= end) {
            QuilLogger::LogWarning("The club's server is not asked: this device is not known yet");
            co_return false;
        }
        co_await NextFrame;
    }
    co_return true;
}

}
