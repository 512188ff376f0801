#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory {

/// Measures the average frame rate of the place it stands in, once on each device, and reports it. While the
/// developers' console is open it shows the result instead, and measures again another time.
class SceneFPSTracker : public engine::Component {
public:
    /// After the delay, in seconds. A new location replaces the authored one.
    void StartMeasuring(float delay = DEFAULT_DELAY);
    void StartMeasuring(float delay, std::string location);
    void StopMeasuring(bool shouldTrack);
    bool IsAlreadyTracked() const;
    /// The average of each measurement.
    engine::Event<int> FpsTracked;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    static constexpr float DEFAULT_DELAY = 5;
    static constexpr float DEFAULT_MEASURE_DURATION = 10;
    static constexpr float DEFAULT_TEXT_SHOW_DURATION = 10;

    void Begin();
    void Report();
    void Show(int average);
    std::string GetTrackingLocation() const;
    std::string GetFormattedSaveKey() const;

    static Ref<SceneFPSTracker> instance;
    bool autoStart = true;
    /// "default" stands for the scene's name.
    std::string locationName = "default";

    int framesElapsed = 0;
    float measureTime = 0;
    bool measuringInProgress = false;
    Ref<engine::Label> debugText;
};

}
