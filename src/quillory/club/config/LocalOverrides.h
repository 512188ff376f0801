#pragma once
#include "quillory/club/config/SubscriptionData.h"

namespace Quillory::Subscription {

/// Developers' own switches, which they set on their device. All of them count while "subscription_override"
/// is on.
class LocalOverrides {
public:
    static void Apply(AppInfo& appInfo, SubscriptionSettings& settings);

    /// Of a switch by its name, such as "video_ads".
    static bool IsOn(const std::string& name);
    static void Set(const std::string& name, bool isOn);
};

}
