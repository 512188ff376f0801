#include "quillory/analytics/events/BasePackageConnector.h"

#include "quillory/analytics/service/DefaultEvents.h"

namespace Quillory::QuilPulsePackage {

void BasePackageConnector::Init() {
    QuilPulseListener::SetListener(std::make_unique<BasePackageConnector>());
}

void BasePackageConnector::TrackConfigLoaded(const std::string& source, int loadTime) {
    DefaultEvents::TrackConfigLoaded(source, loadTime);
}

void BasePackageConnector::TrackFPS(int seconds, int fps_total, int fps_minute) {
    DefaultEvents::TrackFPS(seconds, fps_total, fps_minute);
}

void BasePackageConnector::TrackLocationFPS(const std::string& source, int fps) {
    DefaultEvents::TrackLocationFPS(source, fps);
}

void BasePackageConnector::TrackCustomEvent(const std::string& eventName, const std::string& category,
                                            const std::string& action, const std::string& label,
                                            std::optional<double> value, const Callback<int>& actionOnSent) {
    Callback<SendResult> onSent;
    if (actionOnSent)
        onSent = {engine::Forever,
                  [actionOnSent](SendResult result) { actionOnSent(static_cast<int>(result)); }};
    DefaultEvents::TrackCustomEvent(eventName, category, action, label, value, std::move(onSent));
}

void BasePackageConnector::TrackPageView(const std::string& label, std::optional<int> timeSpent) {
    DefaultEvents::TrackPageView(label, timeSpent);
}

void BasePackageConnector::TrackAdLoaded(int adLoadTime, bool adLoadSuccess,
                                         const std::optional<std::string>& loadFailReason, int loadAttempt,
                                         const std::string& adNetworkName, const std::string& adFormat) {
    DefaultEvents::TrackAdLoaded(adLoadTime, adLoadSuccess, loadFailReason, loadAttempt, adNetworkName,
                                 adFormat);
}

void BasePackageConnector::TrackVezarureConfigLoaded(const std::string& url, int time) {
    DefaultEvents::TrackVezarureConfigLoaded(url, time);
}

void BasePackageConnector::TrackInstall(const InstallTrackerData& data) {
    DefaultEvents::TrackInstall(data);
}

void BasePackageConnector::TrackAdFinished(const std::string& network,
                                           const std::optional<std::string>& source,
                                           const std::string& format, const std::string& location) {
    DefaultEvents::TrackAdFinishedEvent(network, source, format, location);
}

void BasePackageConnector::TrackAdClick(const std::string& network, const std::optional<std::string>& source,
                                        const std::string& format, const std::string& location) {
    DefaultEvents::TrackAdClickEvent(network, source, format, location);
}

void BasePackageConnector::TrackAdMisconfiguration(const std::string& location,
                                                   std::span<const AppConfigAd> locationAds) {
    DefaultEvents::TrackAdMisconfigurationEvent(location, locationAds);
}

}
