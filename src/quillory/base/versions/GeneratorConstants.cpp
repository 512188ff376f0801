#include "quillory/base/versions/GeneratorConstants.h"

#include "engine/settings/Settings.h"

namespace Quillory {

std::string GeneratorConstants::PRODUCTION_APP_ID() {
    return engine::Settings::Text("production_app_id");
}

std::string GeneratorConstants::APP_ID() {
    return engine::Settings::Text("app_id");
}

std::string GeneratorConstants::BRANCH_NAME() {
    return SOURCE_BRANCH;
}

std::string GeneratorConstants::COMMIT_ID() {
    return SOURCE_COMMIT;
}

}
