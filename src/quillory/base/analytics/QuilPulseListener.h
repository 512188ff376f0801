#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

struct AppConfigAd;
struct InstallTrackerData;

// What is reported. An optional text without a value stays out of the event.

/// Something that a game names itself.
struct CustomEvent {
    std::string eventName;
    std::string category;
    std::string action;
    std::string label;
    std::optional<double> value;
};

struct AdLoad {
    std::string adNetworkName;
    std::string adFormat;
    /// In milliseconds.
    int adLoadTime = 0;
    int loadAttempt = 0;
    bool adLoadSuccess = false;
    std::optional<std::string> loadFailReason;
};

/// An ad that was touched or watched to its end.
struct SeenAd {
    std::string network;
    std::optional<std::string> source;
    std::string format;
    std::string location;
};

/// An analytics service as the packages below it know it: it overrides what it wants to hear of. Times are in
/// milliseconds.
class IQuilPulseBaseListener {
public:
    virtual ~IQuilPulseBaseListener() = default;

    /// `source` is the address it came from, "cached" or "embedded".
    virtual void TrackConfigLoaded(const std::string& /*source*/, int /*loadTime*/) {}
    virtual void TrackFPS(int /*seconds*/, int /*fps_total*/, int /*fps_minute*/) {}
    virtual void TrackLocationFPS(const std::string& /*source*/, int /*fps*/) {}
    /// `actionOnSent` receives the service's send result.
    virtual void TrackCustomEvent(const CustomEvent& /*event*/, const Callback<int>& /*actionOnSent*/) {}
    virtual void TrackPageView(const std::string& /*label*/, std::optional<int> /*timeSpent*/) {}
    virtual void TrackAdLoaded(const AdLoad& /*load*/) {}
    /// The club's configuration has arrived.
    virtual void TrackVezarureConfigLoaded(const std::string& /*url*/, int /*time*/) {}
    virtual void TrackInstall(const InstallTrackerData& /*data*/) {}
    virtual void TrackAdFinished(const SeenAd& /*ad*/) {}
    virtual void TrackAdClick(const SeenAd& /*ad*/) {}
    /// None of the ads configured for a place can serve it.
    virtual void TrackAdMisconfiguration(const std::string& /*location*/,
                                         std::span<const AppConfigAd> /*locationAds*/) {}
};

/// Passes what happens in the packages on to the analytics service, which puts itself in here at load time.
/// Without one, it is dropped.
class QuilPulseListener {
public:
    /// Takes the place of an earlier one.
    static void SetListener(std::unique_ptr<IQuilPulseBaseListener> listener);

    static void TrackConfigLoaded(const std::string& source, int loadTime);
    static void TrackFPS(int seconds, int fps_total, int fps_minute);
    static void TrackLocationFPS(const std::string& source, int fps);
    static void TrackCustomEvent(const CustomEvent& event, const Callback<int>& actionOnSent);
    static void TrackPageView(const std::string& label, std::optional<int> timeSpent);
    static void TrackAdLoaded(const AdLoad& load);
    static void TrackVezarureConfigLoaded(const std::string& url, int time);
    static void TrackInstall(const InstallTrackerData& data);
    static void TrackAdFinished(const SeenAd& ad);
    static void TrackAdClick(const SeenAd& ad);
    static void TrackAdMisconfiguration(const std::string& location,
                                        std::span<const AppConfigAd> locationAds);
};

}
