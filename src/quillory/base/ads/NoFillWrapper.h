#pragma once
#include "quillory/base/ads/AdService.h"

namespace Quillory {

/// The last network of a place: asked for an ad, it notes that nobody had one.
class NoFillWrapper : public AdService {
public:
    NoFillWrapper();

    bool ShowAd(AdData& ad) override;

    /// Seconds between two notes.
    static constexpr float EVENT_TIMEOUT = 10;
    static constexpr int MAX_EVENTS_PER_SESSION = 10;

private:
    double nextEventAvailableAt = 0;
    int eventsPerSession = 0;
};

}
