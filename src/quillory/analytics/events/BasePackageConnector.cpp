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

void BasePackageConnector::TrackCustomEvent(const CustomEvent& event, const Callback<int>& actionOnSent) {
    Callback<SendResult> onSent;
    if (actionOnSent)
        onSent = {engine::Forever,
                  [actionOnSent](SendResult result) { actionOnSent(static_cast<int>(result)); }};
    DefaultEvents::TrackCustomEvent(event, std::move(onSent));
}

void BasePackageConnector::TrackPageView(const std::string& label, std::optional<int> timeSpent) {
    DefaultEvents::TrackPageView(label, timeSpent);
}

void BasePackageConnector::TrackAdLoaded(const AdLoad& load) {
    DefaultEvents::TrackAdLoaded(load);
}

void BasePackageConnector::TrackVezarureConfigLoaded(const std::string& url, int time) {
    DefaultEvents::TrackVezarureConfigLoaded(url, time);
}

void BasePackageConnector::TrackInstall(const InstallTrackerData& data) {
    DefaultEvents::TrackInstall(data);
}

void BasePackageConnector::TrackAdFinished(const SeenAd& ad) {
    DefaultEvents::TrackAdFinishedEvent(ad);
}

void BasePackageConnector::TrackAdClick(const SeenAd& ad) {
    DefaultEvents::TrackAdClickEvent(ad);
}

void BasePackageConnector::TrackAdMisconfiguration(const std::string& location,
                                                   std::span<const AppConfigAd> locationAds) {
    DefaultEvents::TrackAdMisconfigurationEvent(location, locationAds);
}

}
