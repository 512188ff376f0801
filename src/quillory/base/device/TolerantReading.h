#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/text/Culture.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

/// Reads what was written on a device of unknown culture: as on this device, then as it went the last time,
/// then as anywhere on earth. Every failure is logged. `lastCulture` keeps the one that succeeded in the end.
template <class T>
std::optional<T> ReadInAnyCulture(std::string_view text,
                                  std::optional<T> (engine::Culture::*parse)(std::string_view) const,
                                  std::string_view failure, const engine::Culture*& lastCulture) {
    const auto read = [&](const engine::Culture& culture) {
        const auto result = (culture.*parse)(text);
        if (!result)
            QuilLogger::Log(std::string(failure) + "\"" + std::string(text) + "\" cannot be read as in " +
                            std::string(culture.name));
        return result;
    };
    if (const auto result = read(engine::Culture::Current())) return result;
    if (lastCulture)
        if (const auto result = read(*lastCulture)) return result;
    for (const engine::Culture& culture : engine::Culture::All()) {
        if (const auto result = read(culture)) {
            lastCulture = &culture;
            return result;
        }
    }
    return {};
}

}
