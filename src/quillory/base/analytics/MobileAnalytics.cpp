#include "quillory/base/analytics/MobileAnalytics.h"

#include "engine/files/Json.h"
#include "engine/native/Native.h"

namespace Quillory {

namespace {

constexpr std::string_view NativeClass = "MobileAnalytics";

/// On a desktop events go no further than the log of native calls.
class StandIn final : public engine::NativeObject {
public:
    StandIn() {
        Method("logEvent", [](std::string name, std::string parameters) {});
    }
};
const engine::RegisteredNative<StandIn> registered{NativeClass};

}

void MobileAnalytics::LogEvent(std::string_view name, std::initializer_list<Parameter> parameters) {
    engine::Json::Members members;
    for (const auto& [key, value] : parameters)
        members.emplace_back(key, std::visit([](auto any) { return engine::Json(any); }, value));
    engine::Native::Class(NativeClass)->Call("logEvent", name, engine::Json(std::move(members)).Write());
}

}
