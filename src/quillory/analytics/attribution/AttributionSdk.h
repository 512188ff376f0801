#pragma once
#include <string>
#include <string_view>

#include "engine/files/Json.h"
#include "quillory/Quillory.h"

namespace engine {
class NativeObject;
}

namespace Quillory {

/// The attribution SDK in the scene: it learns where installs come from and what ads earn. The order is: the
/// settings, the keys, `Initialize`. While tracking is stopped it drops what it is told.
class AttributionSdk : public engine::Component {
public:
    static Ref<AttributionSdk> instance;

    void SetKeys(const std::string& api_key, const std::string& secret);
    bool HasKeys() const { return !apiKey.empty() && hasSecret; }
    const std::string& ApiKey() const { return apiKey; }

    void SetSessionTimeout(int seconds);
    void SetGlobalProperty(std::string_view name, const std::string& value);
    void LimitDataSharing(bool limited);
    void TrackAsUnder13();
    void Initialize();

    bool IsAllTrackingStopped() const;
    void StopAllTracking();
    void ResumeAllTracking();

    void TrackEvent(const std::string& name, engine::Json::Members attributes = {});
    void TrackAdRevenue(engine::Json::Members record);

    /// How much this player is worth to a campaign, as the SDK has come to see it. On the main thread.
    static inline Event<int> OnConversionValueUpdated;

protected:
    void OnWake() override;

private:
    std::shared_ptr<engine::NativeObject> native;
    std::string apiKey;
    bool hasSecret = false;
};

}
