#pragma once
#include <optional>
#include <string>

#include "engine/files/Json.h"
#include "quillory/Quillory.h"

namespace Quillory {

struct ImpressionData;

/// Starts the phone's own analytics and tells it about ads. Events wait until it has started and the app's
/// configuration says whether it may collect; where it may not, they are dropped.
class FirebaseWrapper : public engine::Component {
public:
    static bool is_initialized() { return firebase_initialized; }

    static void TrackAdImpressionEvent(const std::string& ad_network, const std::string& ad_type,
                                       const std::string& count, const ImpressionData* impression_data);
    static void TrackAdImpressionDay(const std::string& day);
    /// The counts are texts; throws `std::invalid_argument` when one is no number.
    static void TrackAdFirst24hImpressions(int days_since_install, const std::string& ad_impression_count);

protected:
    void OnStart() override;

private:
    static engine::Task<> LogEvent(std::string name, engine::Json::Members parameters = {});
    static void OnDependenciesChecked(const std::string& dependency_status);
    static engine::Task<> WaitForConfiguration();

    static inline bool firebase_initialized = false;
    static inline bool analytics_enabled = false;
};

}
