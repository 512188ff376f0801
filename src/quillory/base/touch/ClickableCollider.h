#pragma once
#include "quillory/base/touch/IClickable.h"
#include "quillory/Quillory.h"

namespace engine {
class Collider2D;
}

namespace Quillory {

/// Lets a collider stand for something clickable elsewhere: on its target, its own object or the nearest
/// above. The target hears of one click at a time, each with a start and an end or cancel.
class ClickableCollider : public engine::Component, public IClickable {
public:
    bool IsBeingClicked() const { return isBeingClicked; }
    /// Whether a point on the screen lies on the collider; false unless `checkIfBeingClicked` is set.
    bool OverlapPoint(engine::vec3 touchPos) const;

    bool CanClick() const override;
    void OnClickStart(engine::vec3 touchPos) override;
    void OnClickContinue(engine::vec3 touchPos) override;
    void OnClickEnd(engine::vec3 touchPos) override;
    void OnClickCanceled(engine::vec3 touchPos) override;
    engine::SceneObject& GetTransform() const override;
    int GetPriority() const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::SceneObject> clickableTarget;
    bool checkIfBeingClicked = false;
    /// A finger that leaves the collider cancels the click.
    bool allowClickCancel = false;

    Ref<IClickable> clickable;
    Ref<engine::Collider2D> coll2D;
    bool isBeingClicked = false;
};

}
