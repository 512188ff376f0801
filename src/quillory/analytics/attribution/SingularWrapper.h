#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// Starts the attribution SDK, for a player who is a child, once the app's configuration has brought its
/// keys. Without keys nothing is tracked.
class SingularWrapper : public engine::Component {
public:
    /// Before the first scene.
    static void AddInitEvent();
    static void Init(const std::string& key, const std::string& secret);
    static bool is_initialized() { return initialized; }

    // Until the SDK has started these are dropped. A count that is no number throws `std::invalid_argument`.
    static void TrackAdImpressionEvent(const std::string& ad_network, const std::string& ad_type,
                                       const std::string& count);
    static void TrackAdFirst24hImpressions(int days_since_install, const std::string& ad_impression_count);

    /// The device's memory as the SDK is told of it: whole gigabytes, at least one.
    static int GetRam(int megabytes);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    static constexpr int SESSION_TIMEOUT = 43200;

    static inline bool initialized = false;
    static inline bool first_open_tracked = false;
    /// Seconds until a new player's first opening is reported.
    double first_open_timeout = 5;
};

}
