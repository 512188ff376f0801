#pragma once
#include <initializer_list>
#include <string_view>
#include <utility>
#include <variant>

namespace Quillory {

/// The phone's own analytics, for the few events that the base packages send to it directly.
class MobileAnalytics {
public:
    using Parameter = std::pair<std::string_view, std::variant<int, double, std::string_view>>;

    /// Throws what the native side throws.
    static void LogEvent(std::string_view name, std::initializer_list<Parameter> parameters);
};

}
