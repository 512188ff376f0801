#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/ui/UiStage.h"
#include "quillory/base/touch/IClickable.h"
#include "quillory/base/touch/IDraggable.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/hexgame/touch/HexGameTouchController.h"

namespace Tessary::HexGame {

using engine::Middle;

/// Writes down what the router tells.
class Touched : public Component, public Quillory::IClickable {
public:
    bool CanClick() const override { return true; }
    void OnClickStart(vec3) override { told += 's'; }
    void OnClickEnd(vec3) override { told += 'e'; }
    void OnClickCanceled(vec3) override { told += 'c'; }
    SceneObject& GetTransform() const override { return Object(); }
    std::string told;
};

class Dragged : public Component, public Quillory::IDraggable {
public:
    bool CanDrag() const override { return canDrag; }
    void OnDragStart(vec3) override { told += 's'; }
    void OnDragContinue(vec3, engine::TouchPhase) override {}
    void OnDragEnd(vec3) override { told += 'e'; }
    void OnDragCanceled(vec3) override { told += 'c'; }
    SceneObject& GetTransform() const override { return Object(); }
    std::string told;
    bool canDrag = true;
};

class LevelTouches : public engine::UiStage {
protected:
    LevelTouches() {
        camera.Object().SetPosition({0, 0, -10});
        SceneObject::Create("Touches").Add<Quillory::TouchControls>();
        Quillory::TouchControls::Instance->SetTouchController(router);
        thing.Add<engine::BoxCollider2D>();
    }

    engine::Camera& camera = SceneObject::Create("Camera").Add<engine::Camera>();
    SceneObject& thing = SceneObject::Create("Thing");
    HexGameTouchController router{camera, &canvas};
};

TEST_F(LevelTouches, BelongToTheCanvasBeforeTheBoard) {
    auto& onBoard = thing.Add<Touched>();
    Tap(Middle);
    EXPECT_EQ(onBoard.told, "se");
    Box("Cover", page, {0, 0}, {50, 50});
    Tap(Middle);
    EXPECT_EQ(onBoard.told, "se");
}

TEST_F(LevelTouches, DragWhatCanBeDraggedAndClickItOtherwise) {
    auto& clicked = thing.Add<Touched>();
    auto& dragged = thing.Add<Dragged>();
    Tap(Middle);
    EXPECT_EQ(dragged.told, "se");
    dragged.canDrag = false;
    Press(Middle);
    Quillory::TouchControls::Instance->CancelActiveTouches();
    EXPECT_EQ(clicked.told, "sc");
    EXPECT_EQ(dragged.told, "se");
}

TEST_F(LevelTouches, GoOverToAnotherThingWithoutAWordToTheFirst) {
    auto& first = thing.Add<Dragged>();
    auto& second = SceneObject::Create("Second").Add<Dragged>();
    Press(Middle);
    second.canDrag = false;
    router.SwitchDraggableObjects({}, first, second);
    second.canDrag = true;
    router.SwitchDraggableObjects({}, first, second);
    Release();
    EXPECT_EQ(first.told, "s");
    EXPECT_EQ(second.told, "se");
}

}
