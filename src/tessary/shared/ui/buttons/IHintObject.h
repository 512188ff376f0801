#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// Where and how a tutorial's hand points at something.
struct HintPosSettings {
    Ref<SceneObject> hintPos;
    /// Degrees about the view axis, against the clock.
    float angle = 0;
    /// Shows the other hand.
    bool flip = false;

    /// An authored place stays.
    void TrySetHintPos(SceneObject& anchor) {
        if (!hintPos) hintPos = anchor;
    }
    void Fields(engine::FieldVisitor& field);
};

/// Something that a tutorial can ask the child to tap.
class IHintObject {
public:
    virtual const HintPosSettings& GetHintPosSettings() const = 0;
    Event<> OnClick;
    virtual bool IsObjectShown() const = 0;

protected:
    ~IHintObject() = default;
};

}
