#include "quillory/base/devtools/logs/DebugLog.h"

#include "engine/objects/Scenes.h"

namespace Quillory {

DebugLog::DebugLog(const engine::LogMessage& message)
    : logString(message.text),
      stackTrace(message.stackTrace),
      type(message.level),
      sceneName(engine::Scenes::ActiveName()) {}

}
