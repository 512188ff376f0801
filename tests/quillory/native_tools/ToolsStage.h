#pragma once
#include <gmock/gmock.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"
#include "quillory/base/native_tools/QuilTools.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

/// A started game with the plug-in's stand-in, which keeps its data in `storage`.
class ToolsStage : public engine::Stage {
protected:
    ToolsStage() { MainThreadExecutor::Init(); }

    static QuilTools& Tools() {
        SavedData::Init(false);
        if (!QuilTools::instance) engine::SceneObject::Create("QuilTools").Add<QuilTools>();
        return *QuilTools::instance;
    }

    /// Frames go on for as long as it takes the other threads, and a little longer.
    static void RunUntilQuiet() {
        for (int quietFrames = 0; quietFrames < 12; ++quietFrames) {
            while (engine::IsWorkUnderWay()) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                RunFrames(1);
                quietFrames = 0;
            }
            RunFrames(1);
        }
    }

    /// What the plug-in was asked, line by line.
    static std::string Calls() {
        const auto log = engine::DataFolder::Get() / "native/com.quillory.tools.game.GameBridge.log";
        return engine::Files::Read(log).value_or("");
    }

    const std::filesystem::path storage = engine::DataFolder::Get() / "native/shared-storage.json";
};

}
