#include "quillory/analytics/service/InstallIdentity.h"

#include "engine/settings/Platform.h"
#include "quillory/analytics/service/DeviceInfo.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/analytics/versions/QuilPulsePackageVersions.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory::QuilPulsePackage {

namespace {

// --- what the phone answers
bool installSourceLoaded = false;
std::optional<InstallRefererData> installSource;
bool deviceIdLoaded = false;
std::string deviceId;

// --- the same in every event
int appVersion = 0;
std::string installTimestamp;
std::optional<int> abTestId;
std::optional<int> abTestVariantId;

void OnReceivedInstallReferer(const InstallRefererData& data) {
    if (installSourceLoaded) return;
    if (data.source && !data.source->empty()) installSource = data;
    installSourceLoaded = true;
}

void OnReceivedDeviceId(const std::string& id) {
    if (deviceIdLoaded) return;
    deviceId = id;
    deviceIdLoaded = true;
}

}

void InstallIdentity::AskPhone() {
    if (!QuilTools::instance) return;
    QuilTools::onReceivedInstallReferer.Add(&OnReceivedInstallReferer);
    QuilTools::instance->RequestInstallReferer();
    QuilTools::onReceivedDeviceAppSetId.Add(&OnReceivedDeviceId);
    QuilTools::instance->RequestDeviceId();
}

bool InstallIdentity::IsInstallSourceLoaded() {
    return installSourceLoaded;
}

bool InstallIdentity::IsDeviceIdLoaded() {
    return deviceIdLoaded;
}

void InstallIdentity::Settle() {
    if (ABTesting::state == ABTesting::STATE_ENABLED && ABTesting::test_id != 0) {
        abTestId = ABTesting::test_id;
        abTestVariantId = ABTesting::variant_id;
    }
    appVersion = SystemUtils::ConvertVersionStringToCode(engine::Platform::Version());
    installTimestamp = std::to_string(static_cast<std::int64_t>(SavedData::first_launch_timestamp) * 1000);
}

void InstallIdentity::PopulateEvent(QuilPulseEvent& event, const QuilPulseConfig& config) {
    event.SetInstallSourceData(installSource);
    event.installTimeStamp = installTimestamp;
    event.appID = AppConfig::app_id;
    event.appVersionCode = appVersion;
    event.sessionNumber = std::to_string(SavedData::session_num);
    event.country = config.country;
    event.platform = config.platformId;
    event.majorVersion = QuilPulsePackageVersions::GetMajorVersion();
    event.minorVersion = QuilPulsePackageVersions::GetMinorVersion();
    event.userID = QuilPulseWrapper::UserID();
    event.abTestId = abTestId;
    event.abTestVariantId = abTestVariantId;
    event.deviceID = deviceId;
    event.timeStamp =
        std::to_string(config.timestamp + static_cast<std::int64_t>(event.realtimeSinceStartup * 1000));
    event.deviceType = DeviceInfo::GetDeviceTypeName();
}

}
