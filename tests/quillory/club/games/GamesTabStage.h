#pragma once
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/objects/Scenes.h"
#include "quillory/club/catalogue/media/MediaStage.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/games/pages/GamesTab.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace Quillory::Subscription::UI {

/// The club on an upright phone, with the publisher's catalogue on the device.
class GamesTabStage : public MediaStage {
protected:
    GamesTabStage() {
        engine::Window::Resize({1080, 2340});
        SubscriptionRoot::Start();
        Load(1);
    }

    static void Open() {
        SubscriptionRoot::Open(ContentTabType::Games);
        ASSERT_TRUE(RunUntil([] { return IsShown("TopGames"); }));
        RunFor(1);
    }

    /// Nothing when it is not there or switched off.
    static engine::SceneObject* Find(std::string_view name) { return engine::Scenes::FindObject(name); }
    static bool IsShown(std::string_view name) { return Find(name) != nullptr; }
    static engine::SceneObject& Get(std::string_view name) {
        engine::SceneObject* found = Find(name);
        if (!found) throw std::runtime_error(std::string(name) + " is not there");
        return *found;
    }
    static engine::vec2 CentreOf(const engine::SceneObject& element) {
        return engine::vec2(element.ToWorld(engine::vec3(element.LocalRect().Centre(), 0)));
    }

    static void Press(engine::vec2 point) {
        engine::Touches::Press(0, point);
        RunFrames(2);
    }
    static void Slide(engine::vec2 from, engine::vec2 way) {
        constexpr int STEPS = 8;
        for (int i = 1; i <= STEPS; ++i) {
            engine::Touches::Move(0, from + way * (static_cast<float>(i) / STEPS));
            RunFrames(1);
        }
    }
    static void Release() {
        engine::Touches::Release(0);
        RunFrames(2);
    }
    static void TapOn(const engine::SceneObject& element) {
        Press(CentreOf(element));
        Release();
    }
};

}
