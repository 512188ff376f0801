#pragma once
#include <string>

#include "engine/maths/Maths.h"

namespace Quillory::QuilPulsePackage {

/// The analytics service's lines in the developers' console.
class Logger {
public:
    static constexpr engine::Color Progress{0.5f, 0.5f, 0.5f, 1};
    static constexpr engine::Color Failure{1, 0, 0, 1};
    static constexpr engine::Color Sent{0, 1, 0, 1};
    static void Log(const std::string& message, const engine::Color& color);

    /// Says in the game's log, once for each reason, why events don't leave.
    static void HeldBack(const std::string& reason);
};

}
