#include <gmock/gmock.h>

#include "engine/Authored.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "quillory/base/touch/ClickableCollider.h"
#include "quillory/base/touch/DraggableCollider.h"

using namespace Quillory;
using engine::SceneObject;
using engine::vec3;
using testing::ElementsAre;

namespace {

class Toy : public engine::Component, public IClickable, public IDraggable {
public:
    std::vector<std::string> heard;

    bool CanClick() const override { return true; }
    void OnClickStart(vec3) override { heard.push_back("click"); }
    void OnClickContinue(vec3) override { heard.push_back("continue"); }
    void OnClickEnd(vec3) override { heard.push_back("end"); }
    void OnClickCanceled(vec3) override { heard.push_back("cancel"); }
    bool CanDrag() const override { return true; }
    void OnDragStart(vec3) override { heard.push_back("drag"); }
    void OnDragContinue(vec3, engine::TouchPhase) override { heard.push_back("continue drag"); }
    void OnDragEnd(vec3) override { heard.push_back("end drag"); }
    void OnDragCanceled(vec3) override { heard.push_back("cancel drag"); }
    SceneObject& GetTransform() const override { return Object(); }
    int GetPriority() const override { return 7; }
};

const engine::Registered<Toy> registered{"Toy"};

constexpr vec3 Middle{640, 360, 0};
constexpr vec3 Corner{5, 5, 0};

class ForwardingColliders : public engine::Stage {
protected:
    ForwardingColliders() {
        engine::Window::Resize({1280, 720});
        SceneObject& eye = SceneObject::Create("Camera");
        eye.tag = "MainCamera";
        eye.Add<engine::Camera>();
    }

    /// Puts an object in its authored form below the root.
    void Build(const char* text) { engine::Authored(text).SetParent(&root); }
    template <class T>
    T& Get(const char* path) {
        return root.Child(path)->Get<T>();
    }
};

}

TEST_F(ForwardingColliders, AClickIsPassedOnOnceUntilItLeavesTheCollider) {
    Build(R"({ "name": "Toy", "Toy": {}, "children": [{
        "name": "Part", "BoxCollider2D": {}, "ClickableCollider": { "checkIfBeingClicked": true, "allowClickCancel": true }
    }] })");
    auto& part = Get<ClickableCollider>("Toy/Part");
    part.OnClickEnd(Middle);
    part.OnClickStart(Middle);
    part.OnClickStart(Middle);
    part.OnClickContinue(Middle);
    EXPECT_TRUE(part.IsBeingClicked());
    part.OnClickContinue(Corner);
    EXPECT_FALSE(part.IsBeingClicked());
    part.OnClickEnd(Corner);
    EXPECT_THAT(Get<Toy>("Toy").heard, ElementsAre("click", "continue", "continue", "cancel"));
    EXPECT_EQ(part.GetPriority(), 7);
}

TEST_F(ForwardingColliders, TheTargetMayBeElsewhereAndIsNeverTheColliderItself) {
    Build(R"({ "name": "Box", "children": [
        { "name": "Toy", "DraggableCollider": {}, "ClickableCollider": {}, "Toy": {} },
        { "name": "Handle", "DraggableCollider": { "draggableTarget": "#Toy" } }
    ] })");
    Get<ClickableCollider>("Box/Toy").OnClickStart(Middle);
    auto& handle = Get<DraggableCollider>("Box/Handle");
    handle.OnDragStart(Middle);
    handle.OnDragContinue(Middle, engine::TouchPhase::Moved);
    handle.OnDragEnd(Middle);
    EXPECT_THAT(Get<Toy>("Box/Toy").heard, ElementsAre("click", "drag", "continue drag", "end drag"));
}

TEST_F(ForwardingColliders, WithoutATargetTheyRemoveThemselves) {
    engine::Log::KeepLines();
    root.Add<ClickableCollider>();
    root.Add<DraggableCollider>();
    EXPECT_THAT(engine::Log::TakeLines(),
                ElementsAre("error: No IClickable found!", "error: No IDraggable found!"));
    RunFrames(1);
    EXPECT_THAT(root.Components(), testing::IsEmpty());
}
