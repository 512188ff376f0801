#include "quillory/base/device/SystemUtils.h"

#include <stdexcept>

#include "engine/settings/Platform.h"
#include "engine/text/Numbers.h"
#include "engine/text/Split.h"
#include "quillory/base/device/TolerantReading.h"
#include "quillory/base/versions/GeneratorConstants.h"

using engine::DateTime;

namespace Quillory {

namespace {

int ReadNumber(std::string_view text) {
    if (const auto number = engine::ReadInteger<int>(text)) return *number;
    throw std::invalid_argument("\"" + std::string(text) + "\" is no part of a version");
}

std::string Padded(std::string_view part) {
    return std::string(part.size() < 3 ? 3 - part.size() : 0, '0').append(part);
}

}

std::string SystemUtils::GetBundleID(std::string_view bundle_id) {
    std::string id = bundle_id.empty() ? engine::Platform::BundleId() : std::string(bundle_id);
    constexpr std::string_view oldPrefix = "air.";
    if (id.starts_with(oldPrefix)) id.erase(0, oldPrefix.size());
    return id;
}

bool SystemUtils::IsBundleIdValid() {
    return GetBundleID() == GeneratorConstants::BUNDLE_ID;
}

int SystemUtils::ConvertVersionStringToCode(std::string_view text) {
    const auto parts = engine::Split(text, '.');
    if (const int first = ReadNumber(parts[0]); first > 1000000) return first;
    if (parts.size() != 3) return 0;
    return ReadNumber(std::string(parts[0]) + Padded(parts[1]) + Padded(parts[2]));
}

std::string SystemUtils::ConvertVersionCodeToString(int code) {
    return std::to_string(code / 1000000) + "_" + std::to_string(code / 1000 % 1000) + "_" +
           std::to_string(code % 1000);
}

int SystemUtils::GetVersionCode() {
    try {
        return ConvertVersionStringToCode(engine::Platform::Version());
    } catch (const std::invalid_argument& error) {
        QuilLogger::LogError(std::string("The build has no version: ") + error.what());
        return 0;
    }
}

DateTime SystemUtils::DateTimeParse(std::string_view text, const DateTime& fallback) {
    static const engine::Culture* current_culture = nullptr;
    const auto date = ReadInAnyCulture(text, &engine::Culture::ParseDate,
                                       "DateTime parse failed with error: ", current_culture);
    return date ? GetValidatedDate(*date, fallback) : fallback;
}

DateTime SystemUtils::DateTimeParse(std::string_view text) {
    return DateTimeParse(text, DateTime::Now());
}

DateTime SystemUtils::GetValidatedDate(const DateTime& date, const DateTime& fallback) {
    const DateTime limit = DateTime::Now().AddSeconds(MAX_DATE_DIFF_SECONDS);
    if (date < limit) return date;

    DateTime::Parts parts = date.Split();
    std::swap(parts.day, parts.month);
    const auto exchanged = DateTime::From(parts, date.GetKind());
    if (!exchanged) {
        QuilLogger::Log(
            "GetValidatedDate failed to retrieve alternative date with error: There is no month " +
            std::to_string(parts.month));
        return fallback;
    }
    const DateTime earlier = std::min(date, *exchanged);
    return earlier < limit ? earlier : fallback;
}

std::string SystemUtils::GetSystemLanguageISOCode() {
    const std::string_view code = CodeOf(engine::Platform::SystemLanguage());
    return std::string(code.empty() ? "en" : code);
}

std::string SystemUtils::ConvertDoubleNullableToString(std::optional<double> value) {
    return value ? engine::NumberText(*value) : std::string();
}

std::string SystemUtils::ConvertIntegerNullableToString(std::optional<int> value) {
    return value ? std::to_string(*value) : std::string();
}

}
