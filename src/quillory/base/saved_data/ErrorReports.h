#pragma once
#include <string>

namespace Quillory {

/// Tells the publisher's server what went wrong with saved data, at most five times a run. From any thread.
class ErrorReports {
public:
    static constexpr int ERROR_LIMIT = 5;

    /// Also logs the message.
    static void Send(const std::string& message);
    /// Counts from the start again.
    static void Reset();
};

}
