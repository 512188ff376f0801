#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// A size for the narrowest screen and one for the widest.
template <class T>
struct Dynamic {
    T narrow{};
    T wide{};

    T Now() const;
    void Fields(engine::FieldVisitor& field) {
        field("narrow", narrow);
        field("wide", wide);
    }
};

/// A small group of the panel's menu, which slides in from the edge of the screen while the panel is open
/// without a tab.
class SlidingGroup : public engine::Component {
public:
    /// Written by the panel in every frame.
    bool ShouldClose = true;
    bool IsClosed() const { return openCloseTimer <= 0; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;

    virtual engine::vec2 ShownPosition() const = 0;
    virtual engine::vec2 HiddenPosition() const = 0;
    virtual engine::vec2 Size() const = 0;
    /// The holder has just been shown.
    virtual void OnHolderShown() {}
    /// `progress` of the entrance or exit, 0 to 1.
    virtual void OnTransition(float progress) {}
    virtual void GroupingChanged(bool isEnabled) { isGroupingEnabled = isEnabled; }

    /// The present size of the moving rectangle.
    engine::vec2 RootSize() const { return root->LocalRect().size; }
    float LeftNotch() const;
    float TopNotch() const;

    Ref<engine::SceneObject> root;
    /// Only there while something of the group is seen.
    Ref<engine::SceneObject> holder;
    bool isGroupingEnabled = false;

private:
    void UpdateSize();
    void UpdateHolder();
    void UpdateTransition();

    float openTime = 0.5f;
    float closeTime = 0.25f;
    float openCloseTimer = 0;
    float openCloseTransition = 0;
};

}
