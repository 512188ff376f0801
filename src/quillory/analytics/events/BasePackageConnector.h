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
    void TrackCustomEvent(const CustomEvent& event, const Callback<int>& actionOnSent) override;
    void TrackPageView(const std::string& label, std::optional<int> timeSpent) override;
    void TrackAdLoaded(const AdLoad& load) override;
    void TrackVezarureConfigLoaded(const std::string& url, int time) override;
    void TrackInstall(const InstallTrackerData& data) override;
    void TrackAdFinished(const SeenAd& ad) override;
    void TrackAdClick(const SeenAd& ad) override;
    void TrackAdMisconfiguration(const std::string& location,
                                 std::span<const AppConfigAd> locationAds) override;
};

}
