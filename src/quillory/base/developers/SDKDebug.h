#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/text/DateTime.h"

namespace Quillory {

struct SDKLog;

/// Gives each service package a saved switch, which makes it run its SDK in a test mode from the next start
/// on, and a log of its own for the developers' console. Main thread.
class SDKDebug {
public:
    /// The names are part of saved keys.
    enum class ServiceName {
        QuilAds,
        Chartboost,
        SuperAwesome,
        Kidoz,
        IronSourceMediation,
        AdMobMediation,
        StatsTracker,
        HuaweiAds,
        Subscription,
        QuilTools,
        HuaweiIAP,
        GameMediation,
        IronSourceAnalytics,
        DeepLinking,
        GraviteMediation,
        GameAnalytics,
        Mintegral,
        OdeeoPlayOn,
        Playwire,
        QuilPulse,
        Adverty,
        Gadsme,
        MetaMediation
    };

    /// Each package once at its start: the console then offers its switch.
    static void InitDebugService(ServiceName service_name);
    static void Log(ServiceName service_name, std::string message);
    static bool IsServiceInTestMode(ServiceName service_name);
    static void SetServiceInTestMode(ServiceName service_name, bool enabled);

    /// Lines that the console has not shown yet, the newest first. Beyond a limit the oldest go.
    static std::deque<SDKLog> logQueue;
    /// In the order of their starts.
    static std::vector<ServiceName> activated_debug_services;
};

/// One line of a package's own log.
struct SDKLog {
    SDKDebug::ServiceName service_name;
    std::string message;
    engine::DateTime date;
};

}
