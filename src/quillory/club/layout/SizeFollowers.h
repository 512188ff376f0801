#pragma once
#include "quillory/club/layout/Fitting.h"

namespace engine {
class LayoutElement;
}

namespace Quillory::Subscription::UI {

/// Makes an element as large as several others together, within limits.
class MinMaxRectSizeBasedOnTargets : public Fitting {
public:
    void AddTargetRectTransform(engine::SceneObject& newTarget);
    void RemoveTargetRectTransform(engine::SceneObject& oldTarget);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void Fit() override;

private:
    engine::vec2 WantedSize() const;

    /// Writes the size that the element prefers instead of the one it has.
    bool isLayoutElement = false;
    bool height = true;
    bool width = false;
    bool checkIfActiveRT = false;
    Ref<engine::SceneObject> local;
    Ref<engine::LayoutElement> layoutElement;
    std::vector<Ref<engine::SceneObject>> targets;
    float minHeight = 200;
    float maxHeight = 750;
    float minWidth = 200;
    float maxWidth = 200;
    float widthPadding = 0;
    float heightPadding = 0;
};

/// Gives an element the room that another one leaves in its parent.
class FitRemainingSpace : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> local;
    Ref<engine::SceneObject> target;
    Ref<engine::SceneObject> targetParent;
    bool height = true;
    bool width = false;
    bool setMinSizes = false;
    float minHeight = 200;
    float minWidth = 200;
};

}
