#pragma once
#include <string_view>

namespace Quillory {

/// Reads numbers as any device may have written them: "1.5", "1,5" or "1.234,5". What cannot be read is
/// logged and gives the fallback.
class MathUtils {
public:
    static double ParseDouble(std::string_view text, double fallback);
    static float ParseFloat(std::string_view text, float fallback);
};

}
