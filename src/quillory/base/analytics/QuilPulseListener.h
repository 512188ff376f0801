#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

struct AppConfigAd;
struct InstallTrackerData;

/// An analytics service as the packages below it know it. Times are in milliseconds. An optional text without
/// a value stays out of the event.
class IQuilPulseBaseListener {
public:
    virtual ~IQuilPulseBaseListener() = default;

    /// `source` is the address it came from, "cached" or "embedded".
    virtual void TrackConfigLoaded(const std::string& source, int loadTime) = 0;
    virtual void TrackFPS(int seconds, int fps_total, int fps_minute) = 0;
    virtual void TrackLocationFPS(const std::string& source, int fps) = 0;
    /// `actionOnSent` receives the service's send result.
    virtual void TrackCustomEvent(const std::string& eventName, const std::string& category,
                                  const std::string& action, const std::string& label,
                                  std::optional<double> value, const Callback<int>& actionOnSent) = 0;
    virtual void TrackPageView(const std::string& label, std::optional<int> timeSpent) = 0;
    virtual void TrackAdLoaded(int adLoadTime, bool adLoadSuccess,
                               const std::optional<std::string>& loadFailReason, int loadAttempt,
                               const std::string& adNetworkName, const std::string& adFormat) = 0;
    /// The club's configuration has arrived.
    virtual void TrackVezarureConfigLoaded(const std::string& url, int time) = 0;
    virtual void TrackInstall(const InstallTrackerData& data) = 0;
    virtual void TrackAdFinished(const std::string& network, const std::optional<std::string>& source,
                                 const std::string& format, const std::string& location) = 0;
    virtual void TrackAdClick(const std::string& network, const std::optional<std::string>& source,
                              const std::string& format, const std::string& location) = 0;
    /// None of the ads configured for a place can serve it.
    virtual void TrackAdMisconfiguration(const std::string& location,
                                         std::span<const AppConfigAd> locationAds) = 0;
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
    static void TrackCustomEvent(const std::string& eventName, const std::string& category,
                                 const std::string& action, const std::string& label,
                                 std::optional<double> value, const Callback<int>& actionOnSent);
    static void TrackPageView(const std::string& label, std::optional<int> timeSpent);
    static void TrackAdLoaded(int adLoadTime, bool adLoadSuccess,
                              const std::optional<std::string>& loadFailReason, int loadAttempt,
                              const std::string& adNetworkName, const std::string& adFormat);
    static void TrackVezarureConfigLoaded(const std::string& url, int time);
    static void TrackInstall(const InstallTrackerData& data);
    static void TrackAdFinished(const std::string& network, const std::optional<std::string>& source,
                                const std::string& format, const std::string& location);
    static void TrackAdClick(const std::string& network, const std::optional<std::string>& source,
                             const std::string& format, const std::string& location);
    static void TrackAdMisconfiguration(const std::string& location,
                                        std::span<const AppConfigAd> locationAds);
};

}
