/*
 * Hands each tracking call to the one listener that is set, or drops it. Every `Track` method
 * names the matching operation of `IQuilPulseBaseListener` and goes through `Tell`, which holds
 * the only check for a missing listener. Calls made before `SetListener` are not stored or
 * repeated later.
 */
#include "quillory/base/analytics/QuilPulseListener.h"

namespace Quillory {

namespace {

std::unique_ptr<IQuilPulseBaseListener> quilPulseListener;

// `Parameters` comes from the operation and `Args` from the values. One pack for both would not
// compile: for a text the operation gives `const std::string&` and the value `std::string`.
template <class... Parameters, class... Args>
void Tell(void (IQuilPulseBaseListener::*operation)(Parameters...), const Args&... args) {
    if (quilPulseListener) (quilPulseListener.get()->*operation)(args...);
}

}

void QuilPulseListener::SetListener(std::unique_ptr<IQuilPulseBaseListener> listener) {
    // Destroys the earlier listener; an empty pointer turns reporting off.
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

// Without a listener `actionOnSent` is not called, so nothing may depend on its answer.
void QuilPulseListener::TrackCustomEvent(const CustomEvent& event, const Callback<int>& actionOnSent) {
    Tell(&IQuilPulseBaseListener::TrackCustomEvent, event, actionOnSent);
}

void QuilPulseListener::TrackPageView(const std::string& label, std::optional<int> timeSpent) {
    Tell(&IQuilPulseBaseListener::TrackPageView, label, timeSpent);
}

void QuilPulseListener::TrackAdLoaded(const AdLoad& load) {
    Tell(&IQuilPulseBaseListener::TrackAdLoaded, load);
}

void QuilPulseListener::TrackVezarureConfigLoaded(const std::string& url, int time) {
    Tell(&IQuilPulseBaseListener::TrackVezarureConfigLoaded, url, time);
}

void QuilPulseListener::TrackInstall(const InstallTrackerData& data) {
    Tell(&IQuilPulseBaseListener::TrackInstall, data);
}

void QuilPulseListener::TrackAdFinished(const SeenAd& ad) {
    Tell(&IQuilPulseBaseListener::TrackAdFinished, ad);
}

void QuilPulseListener::TrackAdClick(const SeenAd& ad) {
    Tell(&IQuilPulseBaseListener::TrackAdClick, ad);
}

// `locationAds` views the caller's memory; a listener that needs the entries after this call has
// to copy them.
void QuilPulseListener::TrackAdMisconfiguration(const std::string& location,
                                                std::span<const AppConfigAd> locationAds) {
    Tell(&IQuilPulseBaseListener::TrackAdMisconfiguration, location, locationAds);
}

}
