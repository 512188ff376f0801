#pragma once
#include <gmock/gmock.h>

#include "engine/drawing/Screen.h"
#include "engine/files/Crypto.h"
#include "engine/files/Json.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Touch.h"
#include "engine/settings/Settings.h"
#include "engine/Stage.h"
#include "engine/ui/Label.h"
#include "quillory/base/devtools/console/Console.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/saved_data/SavedData.h"

namespace Quillory {

/// The publisher's services with the real console, on a screen of 1280 x 720. Its phrase is "open sesame".
class ConsoleStage : public engine::Stage {
protected:
    ConsoleStage() {
        engine::Window::Resize({1280, 720});
        engine::Settings::Replace("config_urls", engine::Json::Items());
        engine::Settings::Replace("console_key", engine::Sha512("open sesame"));
        DebugConsole::RegisterLogs();
    }
    void Start() {
        engine::Instantiate(engine::Templates::Load("quillory/services"));
        RunFrames(2);
    }
    void StartOpen() {
        Start();
        DebugConsole::instance->Show();
        RunFrames(1);
    }

    static void TapAt(engine::vec2 point) {
        engine::Touches::Press(0, point);
        RunFrames(2);
        engine::Touches::Release(0);
        RunFrames(2);
    }
    static void Tap(std::string_view name) {
        const engine::SceneObject* object = engine::Scenes::FindObject(name);
        ASSERT_TRUE(object) << name;
        const auto corners = object->WorldCorners();
        TapAt(engine::vec2(corners[0] + corners[2]) * 0.5f);
    }
    static void Enter(std::string_view line) {
        engine::Keyboard::Type(line);
        RunFrames(1);
        engine::Keyboard::Press({engine::Key::Enter});
        RunFrames(1);
    }
    static std::string TextOf(std::string_view name) {
        const engine::SceneObject* object = engine::Scenes::FindObject(name);
        const auto* label = object ? object->FindInChildren<engine::Label>(true) : nullptr;
        return label ? label->GetText() : "no label " + std::string(name);
    }
    static bool IsShown(std::string_view name) { return engine::Scenes::FindObject(name) != nullptr; }
};

}
