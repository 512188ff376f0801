#pragma once
#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}

namespace Tessary::Dollhouse {

/// A toast on its way from the toaster to a paw. It is hidden otherwise.
class ToasterFood : public Component {
public:
    /// Pops out and flies to a sibling, wherever that moves meanwhile. Shows the last food without a new one.
    Routine PopOut(Asset<engine::Sprite> foodSprite, Ref<SceneObject> target);
    /// Hides it at once.
    void CancelPopup();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    /// Where it is and how big after a share of its flight.
    void Fly(float share, vec3 target);

    /// Over the share of the flight, beside its plain growth.
    engine::Curve scaleCurve;
    float scaleMultiplier = 0.3f;
    /// Over the share of the flight: its height above the straight way, in tens of `popOutHeight`.
    engine::Curve movementCurve;
    float popOutHeight = 0.1f;
    Ref<engine::SpriteRenderer> spriteRenderer;

    vec3 defaultScale{1};
    vec3 initialLocalPosition{0};
};

}
