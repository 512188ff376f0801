#pragma once
#include <cstdint>
#include <memory>

#include "quillory/Quillory.h"

namespace Quillory {

/// Who passes the frame rates on to the analytics.
class IFPSTrackerListener {
public:
    virtual ~IFPSTrackerListener() = default;
    virtual bool CanSendEvent() = 0;
    /// `second` counts from the start of the run.
    virtual void Track(int second, int totalFps, int minuteFps) = 0;
};

/// Counts the frames of the whole run and tells the frame rate after every full minute.
class FPSTrackerController {
public:
    static void Init();
    /// Once a frame.
    static void Update();
    /// The first one stays.
    static void SetFpsTracker(std::unique_ptr<IFPSTrackerListener> tracker);

    /// Receives the minutes passed, the rate of the whole run and that of the last minute.
    static inline Event<std::int64_t, int, int> FpsTracked;
    static inline std::int64_t MinutesPassed = 0;
    static inline int LastTotalFps = 0;
    static inline int LastMinuteFps = 0;
};

}
