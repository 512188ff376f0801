#include "quillory/base/analytics/QuilPulseListener.h"

namespace Quillory {

namespace {

std::unique_ptr<IQuilPulseBaseListener> quilPulseListener;

template <class... Parameters, class... Args>
void Tell(void (IQuilPulseBaseListener::*operation)(Parameters...), const Args&... args) {
    if (quilPulseListener) (quilPulseListener.get()->*operation)(args...);
}

}

void QuilPulseListener::SetListener(std::unique_ptr<IQuilPulseBaseListener> listener) {
    quilPulseListener = std::move(listener);
}

void QuilPulseListener::TrackConfigLoaded(const std::string& source, int loadTime) {
    Tell(&IQuilPulseBaseListener::TrackConfigLoaded, source, loadTime);
}

void QuilPulseListener::TrackFPS(int seconds, int fps_total, int fps_minute) {
    Tell(&IQuilPulseBaseListener::TrackFPS, seconds, fps_total, fps_minute);
}

void QuilPulseListener::TrackLocationFPS(const std::string& source, int fps) {
    Tell(&IQuilPulseBaseListener::TrackLocationFPS, source, fps);
}

void QuilPulseListener::TrackCustomEvent(const std::string& eventName, const std::string& category,
                                         const std::string& action, const std::string& label,
                                         std::optional<double> value, const Callback<int>& actionOnSent) {
    Tell(&IQuilPulseBaseListener::TrackCustomEvent, eventName, category, action, label, value, actionOnSent);
}

void QuilPulseListener::TrackPageView(const std::string& label, std::optional<int> timeSpent) {
    Tell(&IQuilPulseBaseListener::TrackPageView, label, timeSpent);
}

void QuilPulseListener::TrackAdLoaded(int adLoadTime, bool adLoadSuccess,
                                      const std::optional<std::string>& loadFailReason, int loadAttempt,
                                      const std::string& adNetworkName, const std::string& adFormat) {
    Tell(&IQuilPulseBaseListener::TrackAdLoaded, adLoadTime, adLoadSuccess, loadFailReason, loadAttempt,
         adNetworkName, adFormat);
}

void QuilPulseListener::TrackVezarureConfigLoaded(const std::string& url, int time) {
    Tell(&IQuilPulseBaseListener::TrackVezarureConfigLoaded, url, time);
}

void QuilPulseListener::TrackInstall(const InstallTrackerData& data) {
    Tell(&IQuilPulseBaseListener::TrackInstall, data);
}

void QuilPulseListener::TrackAdFinished(const std::string& network, const std::optional<std::string>& source,
                                        const std::string& format, const std::string& location) {
    Tell(&IQuilPulseBaseListener::TrackAdFinished, network, source, format, location);
}

void QuilPulseListener::TrackAdClick(const std::string& network, const std::optional<std::string>& source,
                                     const std::string& format, const std::string& location) {
    Tell(&IQuilPulseBaseListener::TrackAdClick, network, source, format, location);
}

void QuilPulseListener::TrackAdMisconfiguration(const std::string& location,
                                                std::span<const AppConfigAd> locationAds) {
    Tell(&IQuilPulseBaseListener::TrackAdMisconfiguration, location, locationAds);
}

}
