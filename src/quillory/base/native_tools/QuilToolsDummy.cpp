#include "quillory/base/native_tools/QuilToolsDummy.h"

#include "engine/settings/Platform.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/native_tools/InstallTrackerData.h"
#include "quillory/base/native_tools/QuilTools.h"

namespace Quillory {

namespace {

constexpr std::int64_t Megabyte = 1'048'576;

Task<> AnswerDeviceId() {
    co_await Delay(1);
    if (QuilTools::instance)
        QuilTools::instance->TryInvokeEvent(QuilTools::EVENT_ON_RECEIVED_DEVICE_APP_SET_ID, "DummyDeviceId");
}

}

void QuilToolsDummy::RequestDeviceId() {
    AnswerDeviceId();
}

void QuilToolsDummy::RequestInstallReferer() {
    QuilTools::instance->TryInvokeEvent(QuilTools::EVENT_ON_RECEIVED_INSTALL_REFERER, {});
}

int QuilToolsDummy::GetCurrentlyUsedMemory() {
    return static_cast<int>(engine::Platform::UsedMemory() / Megabyte);
}

int QuilToolsDummy::GetTotalAvailableMemory() {
    return static_cast<int>(engine::Platform::TotalMemory() / Megabyte);
}

void QuilToolsDummy::SaveInstallTracker(const InstallTrackerData& data) {
    QuilLogger::Log("Saving Install tracker data:\n" + data.ToJson());
}

}
