#pragma once
#include <gmock/gmock.h>

#include "engine/Authored.h"
#include "engine/ui/UiStage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// A canvas of 1280 x 720 with a finger, in the running game.
class UiKit : public engine::UiStage {
protected:
    UiKit() {
        Quillory::SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
    }

    /// What a scene would author, on the page.
    SceneObject& Make(const std::string& json, SceneObject* parent = nullptr) {
        return engine::Instantiate(engine::Authored(json), parent ? parent : &page);
    }
    /// Whatever counts as a child's finger on the middle of an element.
    static vec2 CentreOf(const SceneObject& element) {
        return vec2(element.ToWorld(vec3(element.LocalRect().Centre(), 0)));
    }
};

}
