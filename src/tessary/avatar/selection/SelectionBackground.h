#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace Tessary::Avatar {

/// Two colours with a slash between them. It sweeps over the side that was not chosen.
class SelectionBackground : public Component {
public:
    float SelectionTime() const { return slashMoveTime; }
    engine::Ease SelectionEase() const { return slashMoveEase; }

    void SelectLeft() { Sweep(1); }
    void SelectRight() { Sweep(-1); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Sweep(float direction);

    /// Moves as a whole, both sides with it.
    Ref<SceneObject> slash;
    /// In world units.
    float slashWidth = 1;
    float slashMoveTime = 0.6f;
    engine::Ease slashMoveEase = engine::Ease::InOutSine;

    vec3 initSlashPos{0};
    engine::TweenSlot sweeping;
};

}
