#pragma once
#include <gmock/gmock.h>

#include "engine/Authored.h"
#include "engine/ui/UiStage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/club/layout/ScreenShape.h"

namespace Quillory::Subscription {

constexpr engine::ivec2 UPRIGHT_PHONE{1080, 2340};
constexpr engine::ivec2 PHONE{2340, 1080};
constexpr engine::ivec2 UPRIGHT_TABLET{1536, 2048};
constexpr engine::ivec2 TABLET{2048, 1536};

/// A phone in the hand of a parent.
class ClubStage : public engine::UiStage {
protected:
    ClubStage() {
        SavedData::Init(false);
        Turn(PHONE);
    }

    static void Turn(engine::ivec2 size) {
        engine::Window::Resize(size);
        ScreenShape::UpdateOrientationPlacement();
        RunFrames(1);
    }

    /// What a template would author, on the page.
    engine::SceneObject& Make(const std::string& json) {
        return engine::Instantiate(engine::Authored(json), &page);
    }

    /// Nothing when it is not there or switched off.
    static engine::SceneObject* Find(std::string_view name) { return engine::Scenes::FindObject(name); }
    static engine::vec2 CentreOf(std::string_view name) {
        const engine::SceneObject* element = Find(name);
        if (!element) {
            ADD_FAILURE() << name << " is not there";
            return {};
        }
        return engine::vec2(element->ToWorld(engine::vec3(element->LocalRect().Centre(), 0)));
    }
    static bool IsSeen(std::string_view name) {
        return Find(name) && engine::Screen::SafeArea().Contains(CentreOf(name));
    }
    static void TapOn(std::string_view name) { Tap(CentreOf(name)); }
};

}
