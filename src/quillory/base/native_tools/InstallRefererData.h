#pragma once
#include <optional>
#include <string>

#include "engine/authored/Fields.h"

namespace Quillory {

/// The campaign that led to this install, as the app's store told it once. Saved for later starts.
struct InstallRefererData {
    static constexpr const char* NAME_KEY = "utm_campaign";
    static constexpr const char* MEDIUM_KEY = "utm_medium";
    static constexpr const char* SOURCE_KEY = "utm_source";
    static constexpr const char* SAVED_DATA_KEY = "install_referrer_json";

    InstallRefererData() = default;
    /// Reads a text such as "utm_source=...&utm_medium=..." and saves the result. Throws `std::out_of_range`
    /// when a parameter has no value and `std::invalid_argument` when one comes twice. Without a text it
    /// knows nothing and saves nothing.
    explicit InstallRefererData(const std::optional<std::string>& referrerData);

    /// Nothing until one was saved.
    static std::optional<InstallRefererData> TryGetFromSavedData();

    std::optional<std::string> name;
    std::optional<std::string> medium;
    std::optional<std::string> source;

    std::string ToString() const;
    void Fields(engine::FieldVisitor& field);
};

}
