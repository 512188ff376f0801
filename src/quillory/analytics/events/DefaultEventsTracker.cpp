#include "quillory/analytics/events/DefaultEventsTracker.h"

#include <algorithm>

#include "engine/input/Touch.h"
#include "engine/text/Numbers.h"
#include "engine/text/Split.h"
#include "quillory/analytics/service/DefaultEvents.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/saved_data/Saved.h"

namespace Quillory::QuilPulsePackage {

namespace {

const engine::Registered<DefaultEventsTracker> registered{"DefaultEventsTracker"};

constexpr char SEPARATOR = '-';

Saved<double> lastEventTime{std::string(DefaultEventsTracker::SAVED_DATA_SAVE_KEY)};

/// The first finger came down in this frame.
bool WasPressed() {
    const auto touches = engine::Touches::Current();
    return !touches.empty() && touches.front().phase == engine::TouchPhase::Began;
}

}

void DefaultEventsTracker::Init() {
    engine::SceneObject& object = engine::SceneObject::Create("[QUILPULSE DEFAULT EVENTS]");
    object.SetPersistent();
    object.Add<DefaultEventsTracker>();
}

void DefaultEventsTracker::OnStart() {
    if (SavedData::first_run) DefaultEvents::TrackFirstOpen();
    DefaultEvents::TrackAppOpen();
    const auto readConfigs = [this] {
        pingConfig = QuilPulseWrapper::GetConfigForEvent(DefaultEvents::EVENT_NAME_PING);
        sessionConfig = QuilPulseWrapper::GetConfigForEvent(DefaultEvents::EVENT_NAME_SESSION_START);
    };
    Listen(QuilPulseWrapper::onInitialized, readConfigs);
    if (QuilPulseWrapper::IsInitialized()) readConfigs();
}

void DefaultEventsTracker::OnUpdate() {
    timer += TimeUtils::capped_unscaled_delta_time();
    if (!sessionStartTracked) CheckSessionStart();
    CheckPing();
}

void DefaultEventsTracker::OnPause(bool paused) {
    if (paused) DefaultEvents::TrackGameplayTime(timer);
}

void DefaultEventsTracker::CheckSessionStart() {
    if (WasPressed()) ++clickCount;
    if (!sessionConfig) return;
    if (clickCount < sessionConfig->GetInt("minClicks", 3) ||
        timer < sessionConfig->GetFloat("minSessionLength", 5))
        return;
    sessionStartTracked = true;
    DefaultEvents::TrackSessionStart();
}

void DefaultEventsTracker::CheckPing() {
    if (!pingConfig) return;
    const int interval = GetPingRange(*pingConfig, PingTimer());
    if (interval <= 0) return;
    if (PingTimer() <= lastEventTime + interval || static_cast<std::int64_t>(PingTimer()) % interval != 0)
        return;
    lastEventTime = PingTimer();
    DefaultEvents::TrackPingEvent(timer);
}

double DefaultEventsTracker::PingTimer() {
    return SavedData::total_play_time;
}

int DefaultEventsTracker::GetPingRange(const EventConfig& pingConfig, double totalPlayTime) {
    for (const KeyValue& setting : pingConfig.pr) {
        const auto ends = engine::Split(setting.k, SEPARATOR);
        if (ends.size() != 2) continue;
        const auto low = engine::ReadInteger<int>(ends[0]);
        const auto high = engine::ReadInteger<int>(ends[1]);
        const auto interval = engine::ReadInteger<int>(setting.v);
        if (!low || !high || !interval) continue;
        const double since = totalPlayTime - *interval;
        if (since > *low && since < *high) return *interval;
    }
    return -1;
}

}
