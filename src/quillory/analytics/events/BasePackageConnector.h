#pragma once
#include "quillory/base/analytics/QuilPulseListener.h"

namespace Quillory::QuilPulsePackage {

/// Answers what the packages below report, with the service's own events.
class BasePackageConnector : public IQuilPulseBaseListener {
public:
    /// Before the first scene.
    static void Init();

    void TrackConfigLoaded(const std::string& source, int loadTime) override;
    void TrackFPS(int seconds, int fps_total, int fps_minute) override;
    void TrackLocationFPS(const std::string& source, int fps) override;
    void TrackCustomEvent(const std::string& eventName, const std::string& category,
                          const std::string& action, const std::string& label, std::optional<double> value,
                          const Callback<int>& actionOnSent) override;
    void TrackPageView(const std::string& label, std::optional<int> timeSpent) override;
    void TrackAdLoaded(int adLoadTime, bool adLoadSuccess, const std::optional<std::string>& loadFailReason,
                       int loadAttempt, const std::string& adNetworkName,
                       const std::string& adFormat) override;
    void TrackVezarureConfigLoaded(const std::string& url, int time) override;
    void TrackInstall(const InstallTrackerData& data) override;
    void TrackAdFinished(const std::string& network, const std::optional<std::string>& source,
                         const std::string& format, const std::string& location) override;
    void TrackAdClick(const std::string& network, const std::optional<std::string>& source,
                      const std::string& format, const std::string& location) override;
    void TrackAdMisconfiguration(const std::string& location,
                                 std::span<const AppConfigAd> locationAds) override;
};

}
