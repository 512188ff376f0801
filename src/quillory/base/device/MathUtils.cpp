#include "quillory/base/device/MathUtils.h"

#include <algorithm>
#include <cmath>

#include "quillory/base/device/TolerantReading.h"

namespace Quillory {

namespace {

std::optional<double> ReadNumber(std::string_view text, std::string_view failure) {
    static const engine::Culture* culture_info = nullptr;
    if (text.find('.') != text.npos && text.find(',') != text.npos)
        return ReadInAnyCulture(text, &engine::Culture::ParseNumber, failure, culture_info);

    std::string withPoint(text);
    std::ranges::replace(withPoint, ',', '.');
    const auto number = engine::Culture::Invariant().ParseNumber(withPoint);
    if (!number) QuilLogger::Log(std::string(failure) + "\"" + std::string(text) + "\" is no number");
    return number;
}

}

double MathUtils::ParseDouble(std::string_view text, double fallback) {
    return ReadNumber(text, "ParseDouble parse failed with error: ").value_or(fallback);
}

float MathUtils::ParseFloat(std::string_view text, float fallback) {
    const auto number = ReadNumber(text, "ParseFloat parse failed with error: ");
    constexpr double Largest = std::numeric_limits<float>::max();
    if (!number || std::isnan(*number)) return fallback;
    if (std::isinf(*number)) return static_cast<float>(*number);
    return static_cast<float>(std::clamp(*number, -Largest, Largest));
}

}
