#pragma once
#include <optional>
#include <string>

namespace Quillory::Subscription {

/// Where the panel was opened from.
enum class SubscriptionButtonPlacement { none, intro, special_content };

/// The present opening of the panel, as its analytics tell of it.
class SubscriptionPlacement {
public:
    static inline SubscriptionButtonPlacement Placement = SubscriptionButtonPlacement::none;
    static inline std::optional<std::string> SubPlacement;

    static void SetPlacements(SubscriptionButtonPlacement placement,
                              std::optional<std::string> subPlacement) {
        Placement = placement;
        SubPlacement = std::move(subPlacement);
    }
    static void ClearPlacements() { SetPlacements(SubscriptionButtonPlacement::none, {}); }
};

}
