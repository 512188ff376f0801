#pragma once
#include <atomic>
#include <ctime>

namespace publisher {

/// Tells when codes and tokens end. From any thread.
class Clock {
public:
    static constexpr long Day = 24 * 3600;

    /// Seconds since 1970.
    static long Now() { return std::time(nullptr) + passed; }
    /// A day need not be waited for.
    static void Pass(long seconds) { passed += seconds; }

private:
    static inline std::atomic<long> passed = 0;
};

}
