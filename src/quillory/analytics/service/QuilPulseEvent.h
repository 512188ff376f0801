#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "quillory/analytics/service/SendResult.h"
#include "quillory/Quillory.h"

namespace Quillory {
struct InstallRefererData;
}

namespace Quillory::QuilPulsePackage {

enum class EventType { defaultEvent, customEvent };

/// In this order. One without a value stays out of what is sent, but counts as a parameter.
using EventParameters = std::vector<std::pair<std::string, std::optional<std::string>>>;

/// One event, with what every event says of the install and its device.
struct QuilPulseEvent {
    std::string timeStamp;
    std::string installTimeStamp;
    /// When it was recorded, in seconds on the service's clock.
    float realtimeSinceStartup = 0;
    std::int64_t userID = 0;
    std::string sessionNumber;
    std::string appID;
    int appVersionCode = 0;
    std::string country;
    int platform = 0;
    int majorVersion = 0;
    int minorVersion = 0;
    std::optional<std::string> installSourceName;
    std::optional<std::string> installSourceMedium;
    std::optional<std::string> installSourceSource;
    std::string deviceID;
    std::string eventName;
    std::optional<int> abTestId;
    std::optional<int> abTestVariantId;
    std::string deviceType;
    std::optional<EventParameters> eventParameters;

    EventType eventType = EventType::defaultEvent;
    Callback<SendResult> sendResultAction;
    bool isTrimmed = false;

    void SetInstallSourceData(const std::optional<InstallRefererData>& data);
    void InvokeResultAction(SendResult result) const;

    /// Every value is a text, numbers too.
    std::string ToJson() const;
    void AppendJson(std::string& text) const;
};

}
