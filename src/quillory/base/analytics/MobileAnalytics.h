#pragma once
#include <string>
#include <string_view>

#include "engine/files/Json.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// The phone's own analytics. The base packages send it a few events directly; everybody else goes through
/// the wrapper, which knows whether it may collect.
class MobileAnalytics {
public:
    static constexpr std::string_view AVAILABLE = "Available";

    /// Throws what the native side throws, like the others.
    static void LogEvent(std::string_view name, engine::Json::Members parameters = {});
    /// Repairs what it can. The answer comes on the main thread: `AVAILABLE`, or what is missing.
    static void CheckAndFixDependencies(Callback<const std::string&> onChecked);
    static void SetCollectionEnabled(bool enabled);
};

}
