#pragma once
#include "quillory/base/touch/IDraggable.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// Lets a collider stand for something draggable elsewhere: on its target, its own object or the nearest
/// above.
class DraggableCollider : public engine::Component, public IDraggable {
public:
    bool CanDrag() const override;
    void OnDragStart(engine::vec3 touchPos) override;
    void OnDragContinue(engine::vec3 touchPos, engine::TouchPhase phase) override;
    void OnDragEnd(engine::vec3 touchPos) override;
    void OnDragCanceled(engine::vec3 touchPos) override;
    engine::SceneObject& GetTransform() const override;
    int GetPriority() const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::SceneObject> draggableTarget;
    Ref<IDraggable> draggable;
};

}
