#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/objects/Component.h"

namespace engine {

/// Opens a hole in the shape of a sprite: renderers with `VisibleInside` show only there, those with
/// `VisibleOutside` only elsewhere. It acts inside its sorting group, and without one everywhere. Several
/// masks add up.
class SpriteMask : public Component {
public:
    Asset<Sprite> sprite;
    /// What is more transparent than this is no part of the hole.
    float cutoff = 0.3f;
    /// With a range, only what is drawn at an order between its ends (and at neither of them) is tested.
    bool hasRange = false;
    int frontOrder = 0;
    int backOrder = 0;

    void SetRange(int back, int front) {
        hasRange = true;
        backOrder = back;
        frontOrder = front;
    }

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
