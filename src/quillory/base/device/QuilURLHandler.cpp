#include "quillory/base/device/QuilURLHandler.h"

#include "engine/settings/Platform.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

void QuilURLHandler::OpenAppStore(const std::string& url) {
    if (!engine::Platform::OpenUrl(url)) QuilLogger::LogError("The system cannot open " + url);
}

}
