#pragma once
#include <optional>
#include <vector>

#include "quillory/base/frame_rate/FPSTrackerController.h"

namespace Quillory::QuilPulsePackage {

/// Reports the frame rate at the minutes that the service asks for.
class FPSTrackerListener : public IFPSTrackerListener {
public:
    /// Before the first scene.
    static void Init();

    bool CanSendEvent() override;
    void Track(int second, int totalFps, int minuteFps) override;

private:
    std::size_t currently_tracked_index = 0;
    /// In seconds; each report uses up one. Nothing until the service is initialised.
    std::optional<std::vector<int>> tracked_on;
};

}
