#pragma once
#include <compare>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Json.h"
#include "quillory/club/config/SubscriptionData.h"

namespace Quillory::Subscription {

/// Where a document came from. Of two with the same version, the later one here counts.
enum class SubscriptionDataType { Embedded = 0, Cached = 1, Downloaded = 2 };

/// The club's configuration as one of its sources has it.
struct ConfigDocument {
    static constexpr const char* CONFIG_FILE_NAME = "games_data.json";

    /// Nothing when the text is no such document, such as the page of a hotel's network.
    static std::optional<ConfigDocument> Read(std::string_view text, SubscriptionDataType type);
    /// Throws `std::runtime_error`: the app cannot be without it.
    static ConfigDocument Embedded();
    /// What the server sent the last time.
    static std::optional<ConfigDocument> Cached();

    SubscriptionData data;
    engine::Json translations;
    SubscriptionDataType type = SubscriptionDataType::Embedded;
    /// "1.10" comes after "1.9", "1.2.0" after "1.2".
    std::vector<int> version;

    /// The later one counts.
    auto operator<=>(const ConfigDocument& other) const {
        if (const auto order = version <=> other.version; order != 0) return order;
        return type <=> other.type;
    }
};

}
