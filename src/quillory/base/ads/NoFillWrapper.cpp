#include "quillory/base/ads/NoFillWrapper.h"

#include "engine/time/Time.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

NoFillWrapper::NoFillWrapper() {
    service_id = SERVICE_NO_FILL;
    state = STATE_ENABLED;
}

bool NoFillWrapper::ShowAd(AdData& ad) {
    const double now = engine::Time::UnscaledNow();
    if (now > nextEventAvailableAt && eventsPerSession < MAX_EVENTS_PER_SESSION) {
        QuilLogger::Log("NoFillWrapper::ShowAd Tracking event No Fill for '" +
                        ad.ad_location->keyword.keyword + "' location");
        nextEventAvailableAt = now + EVENT_TIMEOUT;
        ++eventsPerSession;
    }
    return false;
}

}
