#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "quillory/analytics/service/QuilPulseConfig.h"
#include "quillory/analytics/service/QuilPulseEvent.h"

namespace Quillory::QuilPulsePackage {

/// The client of the publisher's own analytics service. It keeps all events until it has the service's
/// configuration, the A/B test, the campaign that led to this install and the device's id; then it sends
/// those that the configuration wants. Nothing is sent twice, and nothing is kept for the next run.
///
/// Its component wakes once, early: it asks for all of this.
class QuilPulseWrapper : public engine::Component {
public:
    /// Everything that is reported comes through here. `sendResultAction` hears what became of it, unless it
    /// left together with those that had waited.
    static void TryTrackEvent(std::string eventName, std::optional<EventParameters> parameters,
                              EventType eventType = EventType::defaultEvent,
                              Callback<SendResult> sendResultAction = {}, bool trimmed = false);

    static bool IsInitialized();
    static inline Event<> onInitialized;
    /// Nothing until it was applied.
    static const std::optional<QuilPulseConfig>& Config();
    /// Nothing for an event that the service does not know.
    static EventConfig* GetConfigForEvent(std::string_view eventName);
    /// Seconds since the configuration was applied; before that, since the start.
    static float RealtimeSinceStartup();

    /// Names this install and nobody else.
    static std::int64_t UserID();
    /// From 0 to 1: an event is sent by the installs up to its own share.
    static double UserPercentage();
    static std::string UserPercentageString();
    /// For developers. What lies outside becomes 0 or 1.
    static void SetUserEventsPercentage(double value);

    /// All that every event carries, for the club's pages. Nothing before the service is initialised.
    static std::optional<QuilPulseEvent> GetEmptyEvent();

    static constexpr int EVENT_FIELDS_LENGTH_LIMIT = 80;
    static constexpr std::string_view PSEUDO_ID_LONG_SAVE_KEY = "quil_pulse_pseudo_id_long";
    static constexpr std::string_view PERCENTAGE_KEY = "quil_pulse_percentage";

protected:
    void OnWake() override;
    void OnStart() override;
};

}
