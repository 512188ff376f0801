#include "quillory/base/device/PlatformUtils.h"

#include "engine/settings/Platform.h"

namespace Quillory {

std::string PlatformUtils::GetCurrentPlatformName(std::string_view) {
    return std::string(engine::Platform::NameInUrls);
}

}
