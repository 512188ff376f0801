#pragma once
#include "quillory/base/native_tools/IQuilToolsNativeBridge.h"

namespace Quillory {

/// For builds without the plug-in: keeps nothing, but answers the requests.
class QuilToolsDummy : public IQuilToolsNativeBridge {
public:
    std::string GetValue(const std::string& key, const std::string& default_value) override { return {}; }
    void RequestDeviceId() override;
    void RequestInstallReferer() override;
    int GetCurrentlyUsedMemory() override;
    int GetTotalAvailableMemory() override;
    void SaveInstallTracker(const InstallTrackerData& data) override;
};

}
