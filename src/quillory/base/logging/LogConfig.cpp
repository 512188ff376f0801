#include "quillory/base/logging/LogConfig.h"

namespace Quillory {

namespace {
const engine::RegisteredData<LogConfig> registered{"LogConfig"};
}

const LogConfig& LogConfig::Get() {
    static const auto config = [] {
        std::string noneIsPackaged;
        const auto packaged =
            engine::Assets::TryLoad(engine::TypeName<LogConfig>(), "LogConfig", noneIsPackaged);
        return packaged ? std::static_pointer_cast<LogConfig>(packaged) : std::make_shared<LogConfig>();
    }();
    return *config;
}

void LogConfig::Fields(engine::FieldVisitor& field) {
    field("selectedlogType", selectedlogType);
}

}
