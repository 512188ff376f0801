#pragma once

namespace Quillory::QuilPulsePackage {

/// What became of an event. Callers get it as a number.
enum class SendResult {
    Success,
    /// A value was cut to its limit.
    SuccessTrimmed,
    FailedSessionTooLong,
    FailedEventTypeDisabled,
    FailedEventConfigDoesNotExist,
    FailedEventDisabled,
    /// This install is outside the event's sample.
    FailedEventPercentage,
    FailedEventTrackLimitsReached,
    FailedThrottleLimitsReached,
    FailedParameterCountExceeded
};

}
