#pragma once
#include <string_view>

#include "quillory/Quillory.h"

namespace Quillory::QuilPulsePackage {

class EventConfig;

/// Reports the run itself: its start, that somebody really plays, a ping every few minutes, and how long it
/// lasted.
class DefaultEventsTracker : public engine::Component {
public:
    /// Once the first scene is there.
    static void Init();

    /// Seconds of this run.
    static double GameplayTimer() { return timer; }
    /// Seconds of all runs.
    static double PingTimer();

    /// Of all runs' seconds, at the latest ping.
    static constexpr std::string_view SAVED_DATA_SAVE_KEY = "quilpulse_ping_last_timestamp";
    /// How often to ping at a total play time, by settings such as "0-3600" with the value "300"; below 0
    /// never.
    static int GetPingRange(const EventConfig& pingConfig, double totalPlayTime);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    void CheckSessionStart();
    void CheckPing();

    static inline double timer = 0;
    int clickCount = 0;
    bool sessionStartTracked = false;
    /// Nothing until the service is initialised, or when it does not know the event.
    const EventConfig* pingConfig = nullptr;
    const EventConfig* sessionConfig = nullptr;
};

}
