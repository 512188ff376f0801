#pragma once
#include <thread>

#include "AdStage.h"
#include "engine/drawing/Screen.h"
#include "engine/files/Json.h"
#include "engine/input/Touch.h"
#include "engine/native/NativeScreen.h"
#include "engine/settings/Settings.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Pace.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"

namespace Quillory {

/// A desktop on which ad networks show house ads, watched by somebody who touches things by name.
class HouseAdStage : public AdStage {
protected:
    HouseAdStage() {
        engine::Window::Resize({1280, 720});
        engine::Settings::Replace("house_ads_load_seconds", 0.5);
        MainThreadExecutor::Init();
        engine::Pace::Follow([this] { return NextPicture(); });
    }
    ~HouseAdStage() override { engine::Pace::Follow(nullptr); }

    /// As `Tick`, but what goes on in the background keeps up.
    static void Run(double seconds) {
        for (int i = 0; i < std::lround(seconds * 60); ++i) {
            WaitForWork();
            Tick(1 / 60.0);
        }
    }
    static void WaitForWork(int milliseconds = 20) {
        for (int i = 0; i < milliseconds && engine::IsWorkUnderWay(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    /// Once an ad is on the screen and so many seconds have passed.
    void TapAfter(double seconds, std::string name) { taps.push_back({seconds, std::move(name)}); }
    /// Of the last ad.
    double secondsShown = 0;

private:
    struct PlannedTap {
        double time;
        std::string name;
    };

    double NextPicture() {
        constexpr double Step = 1 / 60.0;
        // What was posted stays under way until the ad has gone.
        WaitForWork(3);
        engine::SceneObject* screen = engine::NativeScreen::Shown();
        if (screen != lastScreen.Get()) secondsShown = 0;
        lastScreen = screen;
        secondsShown += Step;
        if (isDown) engine::Touches::Release(1);
        isDown = false;
        if (screen && !taps.empty() && secondsShown >= taps.front().time) {
            if (const auto* target = Find(*screen, taps.front().name)) {
                const auto corners = target->WorldCorners();
                engine::Touches::Press(1, engine::vec2(corners[0] + corners[2]) * 0.5f);
                isDown = true;
            }
            taps.erase(taps.begin());
        }
        // Nobody would ever end it.
        if (secondsShown > 100) engine::Frame::RequestQuit();
        return Step;
    }

    static const engine::SceneObject* Find(const engine::SceneObject& root, const std::string& name) {
        if (root.name == name) return &root;
        for (const engine::SceneObject* child : root.Children())
            if (child->IsActive())
                if (const auto* found = Find(*child, name)) return found;
        return nullptr;
    }

    std::vector<PlannedTap> taps;
    Ref<engine::SceneObject> lastScreen;
    bool isDown = false;
};

}
